#pragma once
#include <cstdint>
#include <string>

#include "engine/view/Texture.h"
#include "protocol/GameTypes.h"

// What the pop-ups open with that are about friends.

enum class friendPage : int32_t { friends, message, present, addFriend };

struct FriendPopupData {
    friendPage initGrop = friendPage::friends; // shown first
    uint64_t messagePlayerUid = 0; // whose conversation the message page shows
};

enum class FriendYesNoPopupType : int32_t {
    AddFriendYesOrNo = 1, // invite him?
    DeleteFriendYesOrNo, // end the friendship?
    AddFriendRequest // accept his invitation?
};

struct FriendYesNoPopupData {
    FriendYesNoPopupType popupType {};
    std::string friendName;
    uint64_t uniqueID = 0;
    uint64_t MailBoxIndex = 0; // of his invitation
    AvatarType avatarType {};
    std::string avatarUrl;
    Asset<Texture> picTexture {}; // his photo, if it is at hand
};

struct FriendAddConfirmPopupData {
    std::string friendName;
};

struct FriendDeleteConfirmPopupData : FriendAddConfirmPopupData { };
