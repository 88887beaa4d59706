/*
 * Shows either the running time or the reward on one plate, never both: each of the two methods
 * switches the other's part off. Create puts the component into UIManager, through which the event
 * reaches it.
 */
#include "events/DoOverAgainEventUI.h"

#include "client/TapRequests.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "ui/UIManager.h"

void DoOverAgainEventUI::Describe(ComponentInfo& info) { info.Handler("GetReward", &DoOverAgainEventUI::GetReward); }

void DoOverAgainEventUI::Create()
{
    auto* const widget = AddOverlay("event_dooveragain").GetComponent<DoOverAgainEventUI>();
    widget->Init(*widget->FindPart("plate"));
    UIManager::Instance()->doOverAgainEventUI = widget;
}

void DoOverAgainEventUI::ShowTime(Type type, uint32_t seconds)
{
    SetActiveObj(true);
    FindPart("plate/dooveragain_reward")->SetActive(false);
    SceneObject& time = *FindPart("plate/dooveragain_time");
    time.SetActive(true);
    // Picture A stands for one hour, and B for whatever other type comes.
    time.FindPart("selset_type_A")->SetActive(type == Type::OneHour);
    time.FindPart("selset_type_B")->SetActive(type != Type::OneHour);
    StartCountDown(*time.FindPart("time"), int32_t(seconds));
}

void DoOverAgainEventUI::ShowReward(uint64_t chips)
{
    SetActiveObj(true);
    StopCountDown();
    FindPart("plate/dooveragain_time")->SetActive(false);
    SceneObject& reward = *FindPart("plate/dooveragain_reward");
    reward.SetActive(true);
    // The pictures are named after their amounts: for 5000 chips only the child "5000" stays on,
    // and an amount without a picture shows none.
    for (SceneObject* const picture : reward.FindPart("reward_chips")->Children())
        picture->SetActive(picture->Name() == std::to_string(chips));
}

void DoOverAgainEventUI::Hide()
{
    StopCountDown();
    SetActiveObj(false);
}

void DoOverAgainEventUI::GetReward()
{
    // Only sends the request; the plate changes when the server's next state arrives.
    TapRequests::Send(Request::DoOverAgainGetReward {});
    UIManager::Instance()->PlayClickSFX();
}
