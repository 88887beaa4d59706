#pragma once
#include "leaderboard/LeaderBoardManager.h"

// A player on a board, in a row or on one of the three drums.
class LeaderBoardUser : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Name, level and photo, and whether it is a friend or the player himself.
    void ShowPlayer(const LeaderBoardManager::Place& place, const std::string& level);
    // His place, and from where he has come. Only rows have these.
    void ShowRank(const LeaderBoardManager::Place& place);

    void OnProfile();

private:
    LeaderBoardManager::Place _place {};
};
