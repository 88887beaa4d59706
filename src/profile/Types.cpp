/*
 * Registers the component classes of the profile screens with the Types it is given, one Add per
 * class. The first group is the profile popup with its pages, slots and leaderboard title; the
 * second is the popups that open on their own data. A class needs both its include and its Add
 * here, since Add takes the complete type as its template argument.
 */
#include "profile/Types.h"

#include "engine/core/ComponentType.h"
#include "profile/AchievementInfoPopup.h"
#include "profile/AchievementNoticePopup.h"
#include "profile/ChangeNamePopup.h"
#include "profile/EditPhotoPopup.h"
#include "profile/ImageNotificationPopup.h"
#include "profile/LevelUpRewardPopup.h"
#include "profile/ProfileAchievementSlot.h"
#include "profile/ProfileLeaderBoardTitle.h"
#include "profile/ProfilePageAchievement.h"
#include "profile/ProfilePageProfile.h"
#include "profile/ProfilePageProperty.h"
#include "profile/ProfilePageRangeGuide.h"
#include "profile/ProfilePopup.h"
#include "profile/ProfilePropertySlot.h"
#include "profile/UserReportPopup.h"
#include "profile/ViewPhotoPopup.h"

// Types is passed by reference, so the entries land in the caller's own registry.
void RegisterProfile(Types& types)
{
    types.Add<ProfilePopup>();
    types.Add<ProfilePageProfile>();
    types.Add<ProfileLeaderBoardTitle>();
    types.Add<ProfilePageProperty>();
    types.Add<ProfilePropertySlot>();
    types.Add<ProfilePageAchievement>();
    types.Add<ProfileAchievementSlot>();
    types.Add<ProfilePageRangeGuide>();

    types.Add<AchievementNoticePopup>();
    types.Add<AchievementInfoPopup>();
    types.Add<ChangeNamePopup>();
    types.Add<EditPhotoPopup>();
    types.Add<ImageNotificationPopup>();
    types.Add<LevelUpRewardPopup>();
    types.Add<UserReportPopup>();
    types.Add<ViewPhotoPopup>();
}
