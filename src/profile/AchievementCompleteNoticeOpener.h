#pragma once
#include <deque>

#include "engine/core/Component.h"

// Tells the player what he has just reached: one notice after the other, wherever he is.
class AchievementCompleteNoticeOpener : public Component {
public:
    void AddCompletedIdxQueue(uint16_t achievementIdx);
    void Clear() { _completedIdxQueue.clear(); }

private:
    Routine ProcOpenCompleteNoticeQueue();

    std::deque<uint16_t> _completedIdxQueue; // the first one is shown now
    RoutineHandle _opening;
};
