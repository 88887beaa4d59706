/*
 * Hands the bonus pop-up a list of posts, empty by default.
 */
#pragma once
#include <vector>

#include "protocol/FriendMessages.h"

struct SocialPlayerBonusPopupData {
    std::vector<Struct::FacebookPostInfo> PostInfoList;
};
