/*
 * Shows the collected bonus with either a countdown or the claim button, and plays an effect when
 * chips are added. _rewardChips holds the newest sum, while the label may lag behind it until
 * PlayAddChips ends. The server's state comes in through SetActiveUI, whose overloads call one
 * another from three arguments down to one. When the countdown runs out, OnTimeUp asks for that
 * state again.
 */
#include "events/EventTimeWinLoseBonusUI.h"

#include "base/scene/SceneManager.h"
#include "client/TapRequests.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "protocol/EventMessages.h"
#include "ui/UIManager.h"

void EventTimeWinLoseBonusUI::Describe(ComponentInfo& info)
{
    info.Handler("GetReward", &EventTimeWinLoseBonusUI::GetReward);
    info.Handler("SetIsAddChipEffectDone", &EventTimeWinLoseBonusUI::SetIsAddChipEffectDone);
}

void EventTimeWinLoseBonusUI::Create()
{
    auto* const widget = AddOverlay("event_timewinlosebonus").GetComponent<EventTimeWinLoseBonusUI>();
    widget->Init();
    UIManager::Instance()->eventTimeWinLoseBonusUI = widget;
}

void EventTimeWinLoseBonusUI::Init()
{
    SceneObject& frame = *FindPart("timewinlosebonus");
    _time = frame.FindPart("time");
    _rewardButton = frame.FindPart("reward_button");
    _chips = frame.FindPart<Label>("chips/text");
    _addChipsEffect = frame.FindPart<TweenScale>("chips/add_effect");
    _addChipsEffect->Object().SetActive(false);
    EventPlate::Init(frame);
}

// --- what it shows

static std::string Print(Money chips)
{
    // 999,999 is still printed in the plain form, 1,000,000 in the shortened one.
    const bool isShort = chips >= Money(1'000'000);
    return "$" + (isShort ? chips.ToString(",", Money::Unit::Maximum, 100'001) : chips.ToString(","));
}

void EventTimeWinLoseBonusUI::DrawChips() { _chips->SetText(Print(_rewardChips)); }

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim, int32_t rewardTime, uint64_t rewardChips)
{
    _rewardChips = rewardChips;
    SetActiveUI(isClaim, rewardTime);
}

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim, int32_t rewardTime)
{
    // Stopped in both cases: with the button shown, an old countdown would still run on and send
    // its request.
    StopCountDown();
    SetActiveUI(isClaim);
    if (!isClaim)
        StartCountDown(*_time, rewardTime);
}

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim)
{
    SetUiPosition(SceneManager::Instance()->CurrScene());
    // A sum that arrives during the effect isn't lost: PlayAddChips draws _rewardChips when it
    // ends.
    if (!CoAddChipsEffect) // which ends with that
        DrawChips();
    _time->SetActive(!isClaim);
    _rewardButton->SetActive(isClaim);
}

// Whether there is something to claim: otherwise the player would learn it with the next hand's chips.
void EventTimeWinLoseBonusUI::OnTimeUp() { GameClient::Instance()->SendPacket(Request::EventTimeWinLoseBonusInfo {}); }

// --- chips

void EventTimeWinLoseBonusUI::AddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips, uint64_t totChips)
{
    // An effect still running is cut short, so its last DrawChips doesn't happen; the one below
    // makes up for it.
    StopRoutine(CoAddChipsEffect);
    _addChipsEffect->Object().SetActive(false);
    DrawChips(); // the sum before, until the new chips have arrived
    // Set after drawing: with 500 before and 200 added, the label keeps $500 beside +$200 and
    // turns to $700 at the end.
    _rewardChips = totChips;
    if (totChips == 0)
        DrawChips();
    else
        CoAddChipsEffect = StartRoutine(PlayAddChips(rewardType, addChips));
}

Routine EventTimeWinLoseBonusUI::PlayAddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips)
{
    using Type = EventTimeWinLoseBonusRewardType;
    SceneObject& effect = _addChipsEffect->Object();
    const std::pair<Type, const char*> kTitles[] = { { Type::PlayTime, "title/titletime" },
        { Type::GameWin, "title/titlewin" }, { Type::GameLose, "title/titleplay" } };
    for (const auto& [type, title] : kTitles)
        effect.FindPart(title)->SetActive(type == rewardType);
    effect.FindPart<Label>("addchips")->SetText("+" + Print(addChips));

    // Cleared before the tween starts, or the end of an earlier effect would count for this one.
    // SetIsAddChipEffectDone sets it, and without that call the loop below goes on waiting until
    // AddChips stops the routine.
    _isAddChipEffectDone = false;
    effect.SetActive(true);
    _addChipsEffect->Rewind();
    _addChipsEffect->PlayForward();
    while (!_isAddChipEffectDone)
        co_await NextFrame();
    effect.SetActive(false);
    DrawChips();
}

void EventTimeWinLoseBonusUI::GetReward()
{
    TapRequests::Send(Request::EventTimeWinLoseBonusGetReward {});
    UIManager::Instance()->PlayClickSFX();
}
