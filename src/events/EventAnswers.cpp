/*
 * Takes the server's messages about events and passes them to whoever acts on them: EventManager
 * for what runs, the event object for its own state, or the popup queue and widgets directly.
 * Answers with a result are checked before their data is used, and a refused one changes nothing
 * here. For the reward for coming back, changes are not applied from the message; they lead to a
 * new request for the state, whose answer then updates the screen.
 */
#include "events/EventAnswers.h"

#include "base/log/LogWriter.h"
#include "client/TapRequests.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Text.h"
#include "events/DoOverAgainEvent.h"
#include "events/EventManager.h"
#include "events/EventTimeWinLoseBonus.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "events/EventValentinesDay.h"
#include "protocol/ResultCode.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ToastPopupData.h"

// None once it has ended: an answer may come later.
template <class T> static T* FindRunning(EventCode code)
{
    // GetEvent alone is not enough, since EventManager keeps the objects of ended events. The
    // result is also null if the event runs without an object or with one of another class.
    return EventManager::Instance()->IsEventOn(code) ? EventManager::Instance()->GetEvent<T>(code) : nullptr;
}

// --- what runs

void GamePacketDispatcher_Event::EventList(const Notify::EventList& message)
{
    // A message without a list counts as an empty list, which turns off every running event.
    EventManager::Instance()->OnEventList(message.EventCodeList.value_or(std::vector<int32_t>()));
}

void GamePacketDispatcher_Event::StartEvent(const Notify::StartEvent& message)
{
    EventManager::Instance()->OnStartEvent(EventCode(message.EventCode));
}

void GamePacketDispatcher_Event::EndEvent(const Notify::EndEvent& message)
{
    EventManager::Instance()->OnEndEvent(EventCode(message.EventCode));
}

// --- coming back each day

void GamePacketDispatcher_Event::CheckDailyLoginEvent(const Response::CheckDailyLoginEvent& message)
{
    // An accepted answer with day 0 or reward 0 opens nothing; only a day with chips to show puts
    // the popup into the queue.
    if (!LogIfRefused(message.Result, "CheckDailyLoginEvent", Refusal::Numbered) && message.DayIndex != 0
        && message.RewardChip != 0) {
        UIManager::Instance()->eventPopupQueue()->Reserve(
            DailyBonusPopupData { int32_t(message.DayIndex), Money(message.RewardChip) });
    }
}

// --- a reward for coming back after an hour or two

void GamePacketDispatcher_Event::EventDoOverAgainGetState(const Response::DoOverAgainGetState& message)
{
    auto* const event = FindRunning<DoOverAgainEvent>(EventCode::DoOverAgain);
    // The result is tested before the event, so a refusal goes through LogIfRefused even when the
    // event is no longer running.
    if (LogIfRefused(message.Result, "EventDoOverAgainGetState", Refusal::Numbered) || !event)
        return;
    event->EventDoOverAgainGetState(message);
    LogWriter::WriteInfoAll("DoOverAgainGetState state: {}", EnumName(message.State));
}

void GamePacketDispatcher_Event::EventDoOverAgainSetType(const Response::DoOverAgainSetType& message)
{
    // Once the choice is accepted, the state is asked for, and its answer brings the type and the
    // seconds left for the countdown.
    if (!TellIfRefused(message.Result, "EventDoOverAgainSetType", Refusal::Numbered))
        DoOverAgainEvent::RequestState();
}

void GamePacketDispatcher_Event::EventDoOverTimesUp(const Notify::DoOverAgainTimesUp&)
{
    // The message itself is not read: the amount to show comes with the state, as RewardChip in
    // Claim.
    DoOverAgainEvent::RequestState();
}

void GamePacketDispatcher_Event::EventDoOverGetReward(const Response::DoOverAgainGetReward& message)
{
    // Asked for whether the reward was given or refused, so that the plate follows the server in
    // both cases; only the sound depends on success.
    DoOverAgainEvent::RequestState();
    if (!TellIfRefused(message.Result, "EventDoOverGetReward", Refusal::Numbered))
        UIManager::Instance()->PlayStackingChipsSFX();
}

// --- Valentine's Day

void GamePacketDispatcher_Event::EvetnValentinesDayInfo(const Response::EventValentinesDayInfo& message)
{
    auto* const event = FindRunning<EventValentinesDay>(EventCode::ValentinesDay);
    if (LogIfRefused(message.Result, "EventValentinesDayInfo", Refusal::Numbered) || !event)
        return;
    // Hands over just the remaining count, while the two handlers below pass on the whole message.
    event->SetEvetnValentinesDayInfo(message.CurRemainCount);
    LogWriter::WriteInfoAll("EventValentinesDayInfo: {}", message.CurRemainCount);
}

void GamePacketDispatcher_Event::EventValentinesDayAdd(const Notify::EventValentinesDayAdd& message)
{
    // What is added after the end of the event is dropped, since FindRunning then gives none.
    if (auto* const event = FindRunning<EventValentinesDay>(EventCode::ValentinesDay))
        event->SetEventValentinesDayAdd(message);
}

void GamePacketDispatcher_Event::EventValentinesDayUse(const Response::EventValentinesDayUse& message)
{
    // What was won is told, even if the event has just ended.
    auto* const event = EventManager::Instance()->GetEvent<EventValentinesDay>(EventCode::ValentinesDay);
    // Here null means that the event has no object of this class at all, for instance because it
    // never ran since the client started.
    if (TellIfRefused(message.Result, "EventValentinesDayUse", Refusal::Numbered) || !event)
        return;
    event->SetEventValentinesDayUse(message);
    LogWriter::WriteInfoAll("[EventValentinesDayUse]itmeIdx: {} count: {}", message.ItemIndex, message.ItemCount);
}

// --- the bonus for playing

void GamePacketDispatcher_Event::EvetnTimeWinLoseBonusInfo(const Response::EventTimeWinLoseBonusInfo& message)
{
    auto* const event = EventManager::Instance()->GetEvent<EventTimeWinLoseBonus>(EventCode::TimeWinLoseBonus);
    if (LogIfRefused(message.Result, "EventTimeWinLoseBonusInfo", Refusal::Numbered) || !event)
        return;
    event->EventTimeWinLoseBonusInfo(message);
    LogWriter::WriteInfoAll("EventTimeWinLoseBonusInfo: {}second", message.IntervalSecond);
}

void GamePacketDispatcher_Event::EventTimeWinLoseBonusAddReward(const Notify::EventTimeWinLoseBonusAddReward& message)
{
    // Goes straight to the widget, without asking whether the event runs, so the widget has to
    // exist before this message can come.
    const auto widget = UIManager::Instance()->eventTimeWinLoseBonusUI;
    widget->AddChips(EventTimeWinLoseBonusRewardType(message.Type), message.AddRewardChip, message.TotalRewardChip);
    // The server decides whether the reward can be fetched yet; the client does not work it out
    // from the total.
    widget->SetActiveUI(message.IsValidGetRewardChip);
}

void GamePacketDispatcher_Event::EventTimeWinLoseBonus_GetReward(
    const Response::EventTimeWinLoseBonusGetReward& message)
{
    // A refusal leaves the widget as it was, so the chips shown there are not cleared before they
    // are paid.
    if (TellIfRefused(message.Result, "EventTimeWinLoseBonusGetReward", Refusal::Numbered))
        return;
    UIManager* const ui = UIManager::Instance();
    ui->PlayStackingChipsSFX();
    // Passes zero for both the added chips and the total, because what was collected has just been
    // paid out.
    ui->eventTimeWinLoseBonusUI->AddChips(EventTimeWinLoseBonusRewardType::PlayTime, 0, 0);
    // The reward cannot be fetched again at once; the server's new interval goes along with the
    // switch to inactive.
    ui->eventTimeWinLoseBonusUI->SetActiveUI(false, message.IntervalSecond);
    const std::string text = Text(TextId::ChipsReceived);
    // The amount comes from the answer and not from the widget, so the toast tells what the server
    // really paid.
    ui->OpenPopupCurrentTable(
        ToastPopupData { "BONUS", FillPlaceholders(text, { Money(message.RewardChip).ToString(",") }) });
}
