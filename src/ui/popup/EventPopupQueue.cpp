/*
 * Keeps reserved pop-ups in order and opens them one by one. StartToOpen runs a routine that
 * checks CanOpen frame by frame, takes the front entry, opens it and waits until OnPopupClosed
 * clears currentPopup. StopToOpen ends the routine but keeps what is reserved, and Clear drops
 * that too. Start it after UIManager::Init, because CanOpen uses the overlays made there.
 */
#include "ui/popup/EventPopupQueue.h"

#include <algorithm>

#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

void EventPopupQueue::OnStarted()
{
    Component::OnStarted();
    PopupManager::Instance()->onClosed.Add(this, &EventPopupQueue::OnPopupClosed);
}

void EventPopupQueue::OnPopupClosed(IPopup& popup)
{
    // Other pop-ups close, too; they must not end the wait for this one.
    if (currentPopup == Ref<IPopup>(&popup))
        currentPopup = nullptr;
}

void EventPopupQueue::Reserve(PopupRecord record, Result onResult)
{
    _reservedEventPopups.push_back(
        { PopupManager::Instance()->popupDefaultTarget(), std::move(record), std::move(onResult) });
}

bool EventPopupQueue::IsInQueue(PopupType popupType) const
{
    return std::any_of(_reservedEventPopups.begin(), _reservedEventPopups.end(),
        [&](const PopupData& reserved) { return reserved.record.Popup == popupType; });
}

void EventPopupQueue::Drop(PopupType popupType)
{
    std::erase_if(_reservedEventPopups,
        [&](const PopupData& reserved) { return popupType == PopupType::None || reserved.record.Popup == popupType; });
}

void EventPopupQueue::StartToOpen()
{
    StopAllRoutines(); // a second call doesn't open two at a time
    _canProc = true;
    StartRoutine(OpenReserved());
}

void EventPopupQueue::StopToOpen()
{
    StopAllRoutines();
    _canProc = _isOpeningPopup = false;
    // An open pop-up stays but is no longer watched. After a restart CanOpen still sees it and
    // holds back the next.
    currentPopup = nullptr;
}

void EventPopupQueue::Clear()
{
    StopToOpen();
    _reservedEventPopups.clear();
}

bool EventPopupQueue::CanOpen() const
{
    return !(isTutorialInProgress && isTutorialInProgress())
        && !PopupManager::Instance()->IsOpenedPopup(PopupType::None, true)
        && !UIManager::Instance()->reloginObj()->IsActive() // the login would close it, unread
        // On the way to a table it would go with the menu, unread.
        && !UIManager::Instance()->sceneLoadingUI()->IsLoading(SceneLoadingUI::kTableJoin);
}

Routine EventPopupQueue::OpenReserved()
{
    while (_canProc) {
        // While blocked, _isOpeningPopup keeps its value, so IsInProgress doesn't drop to false
        // between two pop-ups.
        if (!CanOpen()) {
            co_await NextFrame();
        } else if (_reservedEventPopups.empty()) {
            _isOpeningPopup = false;
            co_await NextFrame();
        } else {
            _isOpeningPopup = true;
            PopupData next = std::move(_reservedEventPopups.front());
            // Taken out before it opens, so IsInQueue no longer reports it.
            _reservedEventPopups.pop_front();
            // Awaited first, because the opening's result sets the currentPopup that the loop
            // below watches.
            co_await Open(std::move(next));
            while (currentPopup)
                co_await NextFrame();
        }
    }
}

RoutineHandle EventPopupQueue::Open(PopupData reserved)
{
    auto onResult = [this, after = std::move(reserved.onResult)](IPopup* popup) {
        // It may have closed itself in its OnOpen: then there is nothing to wait for.
        currentPopup = PopupManager::Instance()->IsOpenedPopup(popup) ? popup : nullptr;
        // Comes after currentPopup is set, so that a callback which closes the pop-up leaves the
        // queue nothing to wait for.
        after(popup);
    };
    return PopupManager::Instance()->OpenPopupTarget(
        reserved.target, std::move(reserved.record), Result(this, std::move(onResult)));
}
