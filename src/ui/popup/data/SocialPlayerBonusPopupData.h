#pragma once
#include <vector>

#include "protocol/FriendMessages.h"
#include "ui/popup/PopupType.h"

struct SocialPlayerBonusPopupData {
    static constexpr PopupType Popup = PopupType::SocialPlayerBonus;
    std::vector<Struct::FacebookPostInfo> PostInfoList;
};
