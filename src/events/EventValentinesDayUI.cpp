/*
 * Shows the chocolate count and whether it is enough for a box, and opens the event's pop-up on a
 * click. SetChocolateCount draws a sum at once, here and in the open pop-ups; AddChocolates shows
 * the change first and leaves the sum to the UpdateLater routine.
 */
#include "events/EventValentinesDayUI.h"

#include "base/time/TimerOld.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"
#include "events/Digits.h"
#include "events/EventValentinesDay.h"
#include "events/ValentinesDayPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/EventPopupData.h"

static constexpr float kSumComesAfter = 1.5f; // seconds

void EventValentinesDayUI::Describe(ComponentInfo& info)
{
    info.Handler("OnUiClick", &EventValentinesDayUI::OnUiClick);
}

void EventValentinesDayUI::Create()
{
    auto* const widget = AddOverlay("event_valentines").GetComponent<EventValentinesDayUI>();
    widget->Init(*widget->FindPart("valentines_info"));
    // Stays hidden until the first AddChocolates.
    widget->FindPart("valentines_info/chocolate/addCount")->SetActive(false);
    UIManager::Instance()->eventValentinesDayUI = widget;
}

void EventValentinesDayUI::SetChocolateCount(int32_t count)
{
    // Drops a sum still waiting in UpdateLater, which would otherwise replace this newer one with
    // an older count.
    StopRoutine(CoUpdateChocolate);
    const bool canOpen = count >= EventValentinesDay::kBox;
    DrawDigits(*FindPart("valentines_info/chocolate/count"), count, "game_t");
    FindPart("valentines_info/giftbox/on")->SetActive(canOpen);
    FindPart("valentines_info/giftbox/off")->SetActive(!canOpen);
    for (ValentinesDayPopup* const popup : OpenPopups<ValentinesDayPopup>())
        popup->SetChocolateCount(count);
}

void EventValentinesDayUI::AddChocolates(int32_t added, int32_t sum)
{
    SceneObject& change = *FindPart("valentines_info/chocolate/addCount");
    change.FindPart("sign/plus")->SetActive(added >= 0);
    change.FindPart("sign/minus")->SetActive(added < 0);
    // The sign is a part of its own, so -3 is drawn as the minus and a 3.
    DrawDigits(*change.FindPart("count"), std::abs(added), "game_t");
    change.SetActive(true);
    TweenScale& effect = *change.GetComponent<TweenScale>();
    effect.Rewind();
    effect.PlayForward();
    // A second change within 1.5 seconds starts the wait afresh, and just the latest sum is drawn.
    // Nothing is lost by that, since sum is a total and not a difference.
    StopRoutine(CoUpdateChocolate);
    CoUpdateChocolate = StartRoutine(UpdateLater(sum));
}

Routine EventValentinesDayUI::UpdateLater(int32_t count)
{
    co_await TimerOld::WaitForFinish({}, TimeFuncType::EngineTime, kSumComesAfter);
    SetChocolateCount(count);
}

void EventValentinesDayUI::OnUiClick()
{
    UIManager* const ui = UIManager::Instance();
    if (!ui->IsOpenedPopupCurrentTable(PopupType::ValentinesDay, false))
        ui->OpenPopupCurrentTable(ValentinesDayPopupData {});
    ui->PlayClickSFX();
}
