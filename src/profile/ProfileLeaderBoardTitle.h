#pragma once
#include "engine/core/Component.h"

// Where a player stands on this week's boards, his best place first. A tap opens them.
class ProfileLeaderBoardTitle : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetLeaderBoardTitle(uint64_t uniqueID);
    void OnLeaderBoardOpen();
};
