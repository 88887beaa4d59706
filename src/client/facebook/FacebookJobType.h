/*
 * The keys by which FacebookJobFactory finds a job's class.
 */
#pragma once

enum class FacebookJobType {
    None = -1,
    SharePhoto,
    ShareScreenShot,
    FriendAppRequest,
    FindFacebookFriend,
    ReadPost,
    SharePost
};
