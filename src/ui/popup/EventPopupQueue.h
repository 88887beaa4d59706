#pragma once
#include <deque>
#include <functional>

#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupRecord.h"

// Pop-ups that open by themselves: bonuses, notices. They wait here for the main menu, and for each other.
class EventPopupQueue : public Component {
public:
    using Result = PopupManager::Result;

    // Opens it on the common target once nothing else is open there, and the main menu is shown.
    void Reserve(PopupRecord record, Result onResult = {});
    // Still waiting; the one that is open is not.
    bool IsInQueue(PopupType popupType) const;
    void Drop(PopupType popupType); // those that still wait; all of them for None
    // From the first opening until nothing waits any more.
    bool IsInProgress() const { return _isOpeningPopup; }

    // While the main menu is shown. What waits or is open stays.
    void StartToOpen();
    void StopToOpen();
    void Clear();

    Ref<IPopup> currentPopup; // that the queue opened, while it is open
    std::function<bool()> isTutorialInProgress; // set by the tutorial; nothing opens meanwhile

private:
    struct PopupData {
        Ref<PopupTarget> target;
        PopupRecord record;
        Result onResult;
    };
    void OnStarted() override;
    void OnPopupClosed(IPopup& popup);
    bool CanOpen() const;
    Routine OpenReserved();
    RoutineHandle Open(PopupData reserved);

    std::deque<PopupData> _reservedEventPopups;
    bool _canProc = false;
    bool _isOpeningPopup = false;
};
