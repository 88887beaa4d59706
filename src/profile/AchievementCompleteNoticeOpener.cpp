/*
 * Shows completed achievements one at a time: adding an index starts a routine unless one is
 * running, and the routine works through the queue until it is empty.
 */
#include "profile/AchievementCompleteNoticeOpener.h"

#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/data/AwardPopupData.h"

static constexpr float kNoticeSeconds = 3;

void AchievementCompleteNoticeOpener::AddCompletedIdxQueue(uint16_t achievementIdx)
{
    // The index on show is still in the queue, so a repeat of it is dropped, too.
    if (std::find(_completedIdxQueue.begin(), _completedIdxQueue.end(), achievementIdx) != _completedIdxQueue.end())
        return;
    _completedIdxQueue.push_back(achievementIdx);
    if (!_opening)
        _opening = StartRoutine(ProcOpenCompleteNoticeQueue());
}

Routine AchievementCompleteNoticeOpener::ProcOpenCompleteNoticeQueue()
{
    while (!_completedIdxQueue.empty()) {
        const uint16_t achievementIdx = _completedIdxQueue.front();
        Ref<IPopup> notice;
        co_await UIManager::Instance()->OpenPopupCommon(AchievementNoticePopupData { achievementIdx, kNoticeSeconds },
            { this, [&notice](IPopup* popup) { notice = popup; } });
        while (notice && notice->Object().IsActiveInScene()) // until it has slid away
            co_await NextFrame();
        // Erased by value, not from the front: Clear and a new entry may have changed the queue
        // while the notice was up.
        std::erase(_completedIdxQueue, achievementIdx);
    }
}
