#pragma once
#include <map>
#include <optional>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "data/tables/AchievementSystemScript.h"
#include "protocol/GameTypes.h"
#include "protocol/RankingMessages.h"

class AchievementCompleteNoticeOpener;

// What the player has reached and what is still ahead, as one list: each category, then its achievements, then an empty
// entry. The server tells how far he is.
class AchievementSystem : public SingletonComponent<AchievementSystem> {
public:
    enum class SlotPosition { None, Top, Middle, Bottom }; // in the category

    struct Data {
        int arrIndex = 0; // place in the list
        AchievementStates state = AchievementStates::Progress;
        uint64_t currValue = 0; // of scriptData's maxValue
        int depth = 0; // 0 for a category
        SlotPosition slotPos = SlotPosition::None;
        const AchievementSystemScript::Data* scriptData = nullptr;
    };

    // Makes the list anew when another player is there.
    void LoadList();
    int count() const { return int(_achievements.size()); }
    // None for an empty entry, and beyond both ends.
    const Data* GetDataBySortedArrIndex(int arrIndex) const;
    const Data* GetDataByAchievementIdx(uint16_t achievementIdx) const;
    // From there on, and round to the entry before it.
    const Data* GetNextClaimable(int startArrIndex) const;

    Event<const Data&> onUpdateState;

    // --- told by the server
    void SyncStates(const Struct::List<Struct::AchievementData>& states); // all of them, at each login
    void UpdateState(const Struct::AchievementData& state, bool justChanged);

protected:
    void OnCreated() override;

private:
    void Add(const AchievementSystemScript::Data& script, int depth);

    uint64_t _lastLoadingPlayerUid = 0;
    std::vector<std::optional<Data>> _achievements;
    std::map<uint16_t, int> _achievementsDict; // places in the list
    Ref<AchievementCompleteNoticeOpener> _noticeOpener;
};
