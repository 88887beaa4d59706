/*
 * Holds two lists for setup: RegisterSocial adds the component classes of friends, mailbox and
 * bonus popups to the given Types, and RegisterSocialJobs ties each job type used here to the
 * class that carries it out. Code elsewhere names only the job type and hands over the data.
 */
#include "social/Types.h"

#include "client/facebook/FacebookJobFactory.h"
#include "engine/core/ComponentType.h"
#include "social/facebook/FacebookJobReadPost.h"
#include "social/facebook/FacebookJobSharePost.h"
#include "social/facebook/FindFacebookFriend.h"
#include "social/facebook/FriendAppRequest.h"
#include "social/facebook/SharePhoto.h"
#include "social/facebook/SocialPlayerBonusPopup.h"
#include "social/facebook/SocialPlayerBonusSlot.h"
#include "social/friends/addfriends.h"
#include "social/friends/facebookFriends.h"
#include "social/friends/friendAddCoinfirmPopup.h"
#include "social/friends/friendPopup.h"
#include "social/friends/friendUser.h"
#include "social/friends/friendYesNoPopup.h"
#include "social/friends/friendsList.h"
#include "social/mailbox/MailBadge.h"
#include "social/mailbox/message.h"
#include "social/mailbox/messageUser.h"
#include "social/mailbox/presentList.h"
#include "social/mailbox/presentUser.h"

void RegisterSocial(Types& types)
{
    types.Add<friendPopup>();
    types.Add<friendsList>();
    types.Add<friendUser>();
    types.Add<addfriends>();
    types.Add<facebookFriends>();
    types.Add<messageList>();
    types.Add<messageUser>();
    types.Add<message>();
    types.Add<MailBadge>();
    types.Add<presentList>();
    types.Add<presentUser>();

    types.Add<friendYesNoPopup>();
    types.Add<friendAddCoinfirmPopup>();
    types.Add<friendDeleteConfirmPopup>();
    // The popup and its rows are separate components: the popup fetches SocialPlayerBonusSlot from
    // each row object it fills.
    types.Add<SocialPlayerBonusPopup>();
    types.Add<SocialPlayerBonusSlot>();
    types.Add<NonSocialPlayerBonusPopup>();
}

void RegisterSocialJobs()
{
    // The type and the data passed to RequestJob have to match these pairs: SocialPlayerBonusSlot,
    // for example, sends ReadPost together with FacebookJobReadPost::Data.
    FacebookJobFactory::Register<FindFacebookFriend>(FacebookJobType::FindFacebookFriend);
    FacebookJobFactory::Register<FriendAppRequest>(FacebookJobType::FriendAppRequest);
    FacebookJobFactory::Register<FacebookJobReadPost>(FacebookJobType::ReadPost);
    FacebookJobFactory::Register<FacebookJobSharePost>(FacebookJobType::SharePost);
    FacebookJobFactory::Register<SharePhoto>(FacebookJobType::SharePhoto);
    // Takes the same Data as SharePhoto, whose constructor it inherits, but needs a type of its
    // own because its Run differs.
    FacebookJobFactory::Register<ShareScreenShot>(FacebookJobType::ShareScreenShot);
}
