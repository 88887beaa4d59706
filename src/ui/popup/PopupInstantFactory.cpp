#include "ui/popup/PopupInstantFactory.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/ObjectTemplate.h"
#include "ui/popup/IPopup.h"

// By PopupType.
static constexpr PopupInstantFactory::Template kTemplates[] = {
    { "base/object/ui/popup/common", "popup_msg_ok" }, // MsgOk
    { "base/object/ui/popup/common", "popup_msg_yesno" }, // MsgYesNo
    { "base/object/ui/popup/common", "popup_top_msg_yesno" }, // TopMsgYesNo
    { "base/object/ui/popup/common", "popup_bug_report" }, // BugReport
    { "base/object/ui/popup/profile", "popup_profile" }, // Profile
    { "base/object/ui/popup/game", "popup_buyin" }, // Buyin
    { "base/object/ui/popup/common", "popup_debugconsole" }, // DebugConsole
    { "base/object/ui/popup/game", "popup_jointournament" }, // JoinTournament
    { "base/object/ui/popup/friend", "popup_friend" }, // Friend
    { "base/object/ui/popup/friend", "popup_yesno_friend" }, // FriendYesNo
    { "base/object/ui/popup/friend", "popup_addfriend_confirm" }, // FriendAddConfirm
    { "base/object/ui/popup/friend", "popup_deletefriend_confirm" }, // FriendDeleteConfirm
    { "base/object/ui/popup/shop", "popup_shop" }, // Shop
    { "base/object/ui/popup/shop", "popup_shop_buy_confirm" }, // ShopBuyConfirm
    { "base/object/ui/popup/common", "popup_debuglogin" }, // DebugLogin
    { "base/object/ui/popup/common", "popup_edit_photo" }, // EditPhoto
    { "base/object/ui/popup/common", "popup_free_chip" }, // FreeChipsConfirm
    { "base/object/ui/popup/common", "popup_change_name" }, // ChangeName
    { "base/object/ui/popup/game", "popup_tournament_blind" }, // TournamentBlind
    { "base/object/ui/popup/game", "popup_tournament_result" }, // TournamentResult
    { "base/object/ui/popup/game", "popup_setting" }, // Setting
    { "base/object/ui/popup/common", "popup_user_report" }, // UserReport
    { "base/object/ui/popup/common", "popup_input_promo" }, // PromotionInput
    { "base/object/ui/popup/game", "popup_promo_reward" }, // PromotionReward
    { "base/object/ui/popup/game", "popup_exchange" }, // Exchange
    { "base/object/ui/popup/lobby", "popup_holdemtable" }, // HoldemTable
    { "base/object/ui/popup/common", "popup_toast" }, // Toast
    { "base/object/ui/popup/common", "popup_app_update" }, // AppUpdate
    { "base/object/ui/popup/common", "popup_dealer_guide" }, // DealerGuide
    { "base/object/event", "popup_event_dooveragain_set" }, // EventDoOverAgain
    { "base/object/event", "popup_daily_bonus" }, // DailyBonus
    { "base/object/ui/popup/game", "popup_image_notification" }, // ImageNotification
    { "base/object/ui/popup/game", "popup_social_player_bonus" }, // SocialPlayerBonus
    { "base/object/ui/popup/leader", "popup_leader_board" }, // LeaderBoard
    { "base/object/ui/popup/game", "popup_range_guide" }, // RangeGuide
    { "base/object/ui/popup/common", "popup_view_photo" }, // ViewPhoto
    { "base/object/ui/popup/game", "popup_level_up" }, // LevelUpReward
    { "base/object/ui/popup/profile", "popup_achievement_notice" }, // AchievementNotice
    { "base/object/event", "popup_valentines_event" }, // ValentinesDay
    { "base/object/ui/popup/profile", "popup_achievement_info" }, // AchievementInfo
    { "base/object/event", "popup_valentines_result" }, // ValentinesResult
    { "base/object/event", "popup_valentines_noti" }, // ValentinesNoti
    { "base/object/ui/popup/game", "popup_nonsocial_player_bonus" }, // NonSocialPlayerBonus
    { "base/object/ui/popup/game", "popup_hand_tree" }, // HandTree
    { "base/object/ui/popup/common", "popup_buy_chips_guide" }, // BuyChipsGuide
    { "base/object/ui/popup/common", "popup_first_purchase_guide" }, // FirstPurchaseGuide
};
static_assert(std::size(kTemplates) == size_t(PopupType::NonSocialPlayerBonus2)); // the first without a file

const PopupInstantFactory::Template* PopupInstantFactory::Find(PopupType popupType)
{
    return size_t(popupType) < std::size(kTemplates) ? &kTemplates[size_t(popupType)] : nullptr;
}

RoutineOf<Ref<SceneObject>> PopupInstantFactory::Instantiate(PopupType popupType)
{
    const Template* file = Find(popupType);
    if (!file)
        co_return nullptr;
    const auto loaded = co_await ResourceLoader::Instance()->Await<ObjectTemplate>(file->Folder, file->Asset);
    if (!loaded)
        co_return nullptr;
    co_await NextFrame();
    SceneObject& made = loaded->Instantiate();
    made.SetActive(false);
    try {
        if (IPopup* popup = made.GetComponent<IPopup>())
            popup->Init(popupType);
    } catch (...) {
        ReportCurrentException();
        made.Destroy();
        co_return nullptr;
    }
    co_return &made;
}
