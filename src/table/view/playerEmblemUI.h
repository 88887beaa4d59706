#pragma once
#include "leaderboard/LeaderBoardManager.h"

// The badges of the seated player: one for each board of the week that has him.
class playerEmblemUI : public Component {
public:
    void SetEmblem(uint64_t uniqueID);

protected:
    void OnCreated() override;

private:
    void OnUpdateBoard(LeaderBoardManager::leaderBoarType type);

    uint64_t _uniqueID = 0;
};
