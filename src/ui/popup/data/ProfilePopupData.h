#pragma once
#include <cstdint>
#include <string>

#include "base/scene/SceneType.h"
#include "protocol/GameTypes.h"

enum class ProfilePage : int32_t { Profile, Property, Achievement, RangeGuide };

struct ProfilePopupData {
    ProfilePage initGroup = ProfilePage::Profile; // shown first
    uint64_t fromPlayerUid = 0; // the player shown
    AvatarType playerAvatarType {};
    std::string playerAvatarUrl, playerName;
    SceneType fromScene {}; // from where it was opened
};
