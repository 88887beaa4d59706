#pragma once
#include <unordered_map>

#include "data/user/IUserData.h"

// Which steps of the tutorial each player has done. One player's marks are kept in memory.
class TutorialData : public IUserData {
public:
    explicit TutorialData(kuvbase::GameDB& userDB)
        : IUserData(userDB, "user_tutorial", 2)
    {
    }
    void Init() override { } // read when a player is first asked for
    void MigrateData(
        uint32_t fromVer, uint32_t toVer, const std::string& fromTableName, const std::string& toTableName) override;

    // A uid of 0 is nobody: nothing is done, and nothing stored.
    bool IsCompleted(uint64_t playerUid, const std::string& id);
    void SetCompleted(uint64_t playerUid, const std::string& id, bool isCompleted);
    void Reload(uint64_t playerUid);

    void Clear();
    void DeleteAll(uint64_t playerUid);

private:
    void ReloadIfOther(uint64_t playerUid);

    uint64_t _lastRequestPlayerUid = 0;
    std::unordered_map<std::string, bool> _completedTable;
};
