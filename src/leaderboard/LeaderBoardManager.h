#pragma once
#include <array>
#include <vector>

#include "base/scene/SceneType.h"
#include "base/shared/SingletonComponent.h"
#include "client/ListLoad.h"
#include "protocol/GameTypes.h"

// The four boards of the week, as the game server has them. They are asked for when a week has begun, and whenever
// somebody looks at them.
//
//   for (const auto& [type, rank] : LeaderBoardManager::Instance()->GetLeaderBoardInfo(playerUid)) …
class LeaderBoardManager : public SingletonComponent<LeaderBoardManager> {
public:
    enum class leaderBoarType : int32_t { type_none, type_popular, type_handswon, type_biggestpot, type_mostchips };

    struct Place {
        uint64_t Rank, LastRank; // from 1; 0 for none
        uint64_t UniqueID;
        std::string AccountName;
        AvatarType Avatar;
        std::string AvatarUrl;
        uint16_t Level;
        uint64_t Value; // hands or chips; the popular have none

        bool operator==(const Place&) const = default;
    };
    struct LeaderBoardInfo {
        leaderBoarType type;
        uint64_t rank;
    };

    void Init();
    // The best first; of an older week while the new one is on its way.
    const std::vector<Place>& GetBoard(leaderBoarType type) const { return _boards[size_t(type) - 1].Places; }
    const ListLoad& GetLoad(leaderBoarType type) const { return _boards[size_t(type) - 1].Load; }
    // Where this player stands, on those boards that have him, in the order of their types.
    std::vector<LeaderBoardInfo> GetLeaderBoardInfo(uint64_t uniqueID) const;

    // Are all boards of this week here?
    bool IsLeaderBoardData() const;
    // Asks for them, unless that was done a moment ago.
    void sendLeaderBoardPacket();
    void Refresh()
    {
        if (!IsLeaderBoardData())
            sendLeaderBoardPacket();
    }
    void OnRecvBoard(leaderBoarType type, const std::string& yearWeek, std::vector<Place> places);
    void OnRefused(leaderBoarType type) { _boards[size_t(type) - 1].Load.End(false); }

    Event<leaderBoarType> onUpdateBoard; // it has others on it, or belongs to a new week

private:
    struct Board {
        int Week = 0;
        std::vector<Place> Places;
        ListLoad Load;
    };

    void OnBeginScene(SceneType scene, SceneType previous);

    std::array<Board, 4> _boards;
    double _nextRequest = 0; // real time
};
