#pragma once
#include <cstdint>
#include <string>

#include "base/SceneType.h"
#include "protocol/GameTypes.h"

// Shows a player: who he is, what he owns and has achieved.
class ProfilePopup {
public:
    enum class ProfilePage : int32_t { Profile, Property, Achievement, RangeGuide };

    struct Data {
        ProfilePage initGroup; // shown first
        uint64_t fromPlayerUid; // the player shown
        AvatarType playerAvatarType;
        std::string playerAvatarUrl, playerName;
        SceneType fromScene; // from where it was opened
    };
};
