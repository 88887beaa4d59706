#pragma once
#include <vector>

#include "data/tables/AtlasSprite.h"
#include "engine/basics/OrderedMap.h"
#include "protocol/Money.h"

namespace kuvbase {
class GameDB;
}

// The achievements: a few at the top, with the steps that lead to them below.
class AchievementSystemScript {
public:
    struct Data {
        uint16_t idx = 0, parentIdx = 0; // 0: at the top
        uint32_t titleIdx = 0, descIdx = 0; // in ScriptStringScript
        Money rewardChips;
        uint32_t rewardItemIdx = 0;
        int16_t viewOrder = 0;
        AtlasSprite icon;
        uint64_t maxValue = 0; // the goal
        bool maxValueView = false; // whether the player sees it
    };

    explicit AchievementSystemScript(kuvbase::GameDB* gameDB);

    // None for an unknown index.
    const Data* GetData(uint16_t idx) const { return _allDatas.Find(idx); }
    // In the order in which they are shown; none for one that is no parent.
    const std::vector<Data>* GetChildNodes(uint16_t parentIdx) const { return _childDatas.Find(parentIdx); }
    // Everything that stands at the top or has something below it.
    const std::vector<uint16_t>& GetRootNodes() const { return _rootNodes; }

private:
    void Add(const Data& data);
    void Sort();

    OrderedMap<uint16_t, Data> _allDatas;
    OrderedMap<uint16_t, std::vector<Data>> _childDatas;
    std::vector<uint16_t> _rootNodes;
};
