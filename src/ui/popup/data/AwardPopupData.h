#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "protocol/GameTypes.h"
#include "protocol/Money.h"

// What the pop-ups open with that tell what the player has reached.

struct AchievementNoticePopupData {
    uint16_t AchievementIdx = 0; // in the game data
    float Seconds = 0; // after which it closes by itself
};

struct AchievementInfoPopupData {
    uint16_t AchievementIdx = 0;
};

struct LevelUpRewardPopupData {
    std::vector<std::pair<uint16_t, Money>> Reward {}; // chips by level, the lowest first
};

struct ImageNotificationPopupData {
    std::string Url; // the picture's
    ImgNotificationType Type = ImgNotificationType::None;
};
