/*
 * Answers the buttons and banners of the main menu. Most handlers build the data of a pop-up and
 * pass it to Open, which also plays the click; the others send a request, start a login or ask for
 * a seat. A banner carries a text, which FollowBanner reads as a claim, as the name of a pop-up or
 * as an address, in this order.
 */
#include "lobby/MainMenuEventHandler.h"

#include "base/scene/SceneManager.h"
#include "base/text/Util.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/login/GameLogin.h"
#include "client/player/MyProfile.h"
#include "client/player/MyUserData.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/device/Desktop.h"
#include "protocol/ServiceMessages.h"
#include "protocol/TableMessages.h"
#include "social/MailBoxManager.h"
#include "social/facebook/FriendAppRequest.h"
#include "table/model/SeatRequest.h"
#include "ui/UIManager.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/PlainPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/widget/WWWBannerHtmlImageLink.h"

void MainMenuEventHandler::Describe(ComponentInfo& info)
{
    // The names are given as text, so renaming a method does not rename its handler.
    info.Handler("OnPlayNow", &MainMenuEventHandler::OnPlayNow);
    info.Handler("OnHoldemTable", &MainMenuEventHandler::OnHoldemTable);
    info.Handler("OnMiniGame", &MainMenuEventHandler::OnMiniGame);
    info.Handler("OnTournament", &MainMenuEventHandler::OnTournament);
    info.Handler("OnLeaderBoard", &MainMenuEventHandler::OnLeaderBoard);
    info.Handler("OnFriend", &MainMenuEventHandler::OnFriend);
    info.Handler("OnLoginWithFacebook", &MainMenuEventHandler::OnLoginWithFacebook);
    info.Handler("OnFacebookInvite", &MainMenuEventHandler::OnFacebookInvite);
    info.Handler("OnCashShop", &MainMenuEventHandler::OnCashShop);
    info.Handler("OnProfile", &MainMenuEventHandler::OnProfile);
    info.Handler("OnSetting", &MainMenuEventHandler::OnSetting);
    info.Handler("OnBanner", &MainMenuEventHandler::OnBanner);
}

static void PlayClick() { UIManager::Instance()->PlayClickSFX(); }

// Taken by value, so that each handler can pass a temporary of its own data type, which is then
// moved on.
static void Open(PopupRecord record)
{
    UIManager::Instance()->OpenPopupCommon(std::move(record));
    PlayClick();
}

// The uid is read at each call, so the data belongs to whoever is logged in at that moment.
static ShopPopupData ShopFor(ShopGroup group) { return { group, MyUserData::Instance()->playerUid() }; }

void MainMenuEventHandler::QuickJoinRingGame()
{
    RequestFastSeat();
    PlayClick();
}

void MainMenuEventHandler::OnHoldemTable() { Open(HoldemTablePopupData()); }
void MainMenuEventHandler::OnMiniGame() { Open(MsgOkPopupData { "Coming soon" }); }
void MainMenuEventHandler::OnTournament() { Open(JoinTournamentPopupData()); }
void MainMenuEventHandler::OnLeaderBoard() { Open(LeaderBoardPopupData()); }
// The menu's button starts at the free chips; the cash group is opened by a banner's
// open_cash_shop.
void MainMenuEventHandler::OnCashShop() { Open(ShopFor(ShopGroup::FreeChips)); }
void MainMenuEventHandler::OnProfile() { Open(MyProfile(ProfilePage::Profile)); }
void MainMenuEventHandler::OnSetting() { Open(SettingPopupData()); }

// Friends' invitations are answered first.
void MainMenuEventHandler::OnFriend()
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    // Without a new invitation the friends' pop-up opens. From one on, the invitation mail is
    // loaded instead, and no pop-up is opened here.
    if (mail._mailBoxInfo.NewInviteFriendMailCount < 1) {
        Open(FriendPopupData());
        return;
    }
    mail.SendLoadInviteFriendMail();
    PlayClick();
}

void MainMenuEventHandler::OnLoginWithFacebook()
{
    GameClient::Instance()->gameLogin()->LinkAccount(LoginUserType::Facebook);
    PlayClick();
}

void MainMenuEventHandler::OnFacebookInvite() { FriendAppRequest::Invite(); }

// --- banners

static void FollowBanner(const std::string& action)
{
    // Needs the exact text, unlike the names below. It claims a coupon and opens nothing, and it
    // returns so that the text doesn't end up in the browser.
    if (action == "labor") {
        TapRequests::Send(Request::CouponReward { .CouponCode = PROMOTION_COUPON });
        return;
    }
    struct Command {
        const char* Name;
        PopupRecord Popup;
    };
    // Built anew for each banner, as the shop and profile records hold the current player's data.
    // A further command needs only a row here.
    const Command commands[] = {
        { "open_cash_shop", ShopFor(ShopGroup::Cash) },
        { "open_property_shop", ShopFor(ShopGroup::Property) },
        { "open_freechip_shop", ShopFor(ShopGroup::FreeChips) },
        { "open_leaderboard", LeaderBoardPopupData() },
        { "open_profile_achievement", MyProfile(ProfilePage::Achievement) },
        { "open_profile_range", MyProfile(ProfilePage::RangeGuide) },
        { "open_profile_profile", MyProfile(ProfilePage::Profile) },
    };
    for (const Command& command : commands) {
        if (Util::IsTrimEqual(action, command.Name, true)) {
            UIManager::Instance()->OpenPopupCurrentTable(command.Popup);
            return;
        }
    }
    // Whatever matches no name above lands here, so a misspelt command is treated as an address
    // too.
    Desktop::Get().OpenInBrowser(action); // an address, or nothing happens
}

void MainMenuEventHandler::OnBanner(Ref<SceneObject> bannerObj)
{
    // The object may have no such component, or the component no text yet. Then the click is all
    // that happens.
    const auto* banner = bannerObj->GetComponent<WWWBannerHtmlImageLink>();
    if (banner && banner->UserData())
        FollowBanner(*banner->UserData());
    PlayClick();
}
