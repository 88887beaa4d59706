#include "ui/popup/PopupInstantFactory.h"

#include <algorithm>

#include "base/resource/ResourceLoader.h"
#include "engine/core/ObjectTemplate.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupRecord.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AppUpdatePopupData.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/EventPopupData.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/popup/data/PhotoPopupData.h"
#include "ui/popup/data/PlainPopupData.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/PromotionPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/popup/data/SocialPlayerBonusPopupData.h"
#include "ui/popup/data/TablePopupData.h"
#include "ui/popup/data/ToastPopupData.h"
#include "ui/popup/data/UserReportPopupData.h"

// By PopupType.
static constexpr PopupInstantFactory::Template kTemplates[] = {
    { PopupTypeOf<MsgOkPopupData>, "base/object/ui/popup/common", "popup_msg_ok" },
    { PopupTypeOf<MsgYesNoPopupData>, "base/object/ui/popup/common", "popup_msg_yesno" },
    { PopupTypeOf<TopMsgYesNoPopupData>, "base/object/ui/popup/common", "popup_top_msg_yesno" },
    { PopupTypeOf<BugReportPopupData>, "base/object/ui/popup/common", "popup_bug_report" },
    { PopupTypeOf<ProfilePopupData>, "base/object/ui/popup/profile", "popup_profile" },
    { PopupTypeOf<BuyinPopupData>, "base/object/ui/popup/game", "popup_buyin" },
    { PopupTypeOf<DebugConsolePopupData>, "base/object/ui/popup/common", "popup_debugconsole" },
    { PopupTypeOf<JoinTournamentPopupData>, "base/object/ui/popup/game", "popup_jointournament" },
    { PopupTypeOf<FriendPopupData>, "base/object/ui/popup/friend", "popup_friend" },
    { PopupTypeOf<FriendYesNoPopupData>, "base/object/ui/popup/friend", "popup_yesno_friend" },
    { PopupTypeOf<FriendAddConfirmPopupData>, "base/object/ui/popup/friend", "popup_addfriend_confirm" },
    { PopupTypeOf<FriendDeleteConfirmPopupData>, "base/object/ui/popup/friend", "popup_deletefriend_confirm" },
    { PopupTypeOf<ShopPopupData>, "base/object/ui/popup/shop", "popup_shop" },
    { PopupTypeOf<ShopBuyConfirmPopupData>, "base/object/ui/popup/shop", "popup_shop_buy_confirm" },
    { PopupTypeOf<DebugLoginPopupData>, "base/object/ui/popup/common", "popup_debuglogin" },
    { PopupTypeOf<EditPhotoPopupData>, "base/object/ui/popup/common", "popup_edit_photo" },
    { PopupTypeOf<FreeChipsConfirmPopupData>, "base/object/ui/popup/common", "popup_free_chip" },
    { PopupTypeOf<ChangeNamePopupData>, "base/object/ui/popup/common", "popup_change_name" },
    { PopupTypeOf<TournamentBlindPopupData>, "base/object/ui/popup/game", "popup_tournament_blind" },
    { PopupTypeOf<TournamentResultPopupData>, "base/object/ui/popup/game", "popup_tournament_result" },
    { PopupTypeOf<SettingPopupData>, "base/object/ui/popup/game", "popup_setting" },
    { PopupTypeOf<UserReportPopupData>, "base/object/ui/popup/common", "popup_user_report" },
    { PopupTypeOf<PromotionInputPopupData>, "base/object/ui/popup/common", "popup_input_promo" },
    { PopupTypeOf<PromotionRewardPopupData>, "base/object/ui/popup/game", "popup_promo_reward" },
    { PopupTypeOf<ExchangePopupData>, "base/object/ui/popup/game", "popup_exchange" },
    { PopupTypeOf<HoldemTablePopupData>, "base/object/ui/popup/lobby", "popup_holdemtable" },
    { PopupTypeOf<ToastPopupData>, "base/object/ui/popup/common", "popup_toast" },
    { PopupTypeOf<AppUpdatePopupData>, "base/object/ui/popup/common", "popup_app_update" },
    { PopupTypeOf<DealerGuidePopupData>, "base/object/ui/popup/common", "popup_dealer_guide" },
    { PopupTypeOf<DoOverAgainPopupData>, "base/object/event", "popup_event_dooveragain_set" },
    { PopupTypeOf<DailyBonusPopupData>, "base/object/event", "popup_daily_bonus" },
    { PopupTypeOf<ImageNotificationPopupData>, "base/object/ui/popup/game", "popup_image_notification" },
    { PopupTypeOf<SocialPlayerBonusPopupData>, "base/object/ui/popup/game", "popup_social_player_bonus" },
    { PopupTypeOf<LeaderBoardPopupData>, "base/object/ui/popup/leader", "popup_leader_board" },
    { PopupTypeOf<RangeGuidePopupData>, "base/object/ui/popup/game", "popup_range_guide" },
    { PopupTypeOf<ViewPhotoPopupData>, "base/object/ui/popup/common", "popup_view_photo" },
    { PopupTypeOf<LevelUpRewardPopupData>, "base/object/ui/popup/game", "popup_level_up" },
    { PopupTypeOf<AchievementNoticePopupData>, "base/object/ui/popup/profile", "popup_achievement_notice" },
    { PopupTypeOf<ValentinesDayPopupData>, "base/object/event", "popup_valentines_event" },
    { PopupTypeOf<AchievementInfoPopupData>, "base/object/ui/popup/profile", "popup_achievement_info" },
    { PopupTypeOf<ValentinesResultPopupData>, "base/object/event", "popup_valentines_result" },
    { PopupTypeOf<ValentinesNotiPopupData>, "base/object/event", "popup_valentines_noti" },
    { PopupTypeOf<NonSocialPlayerBonusPopupData>, "base/object/ui/popup/game", "popup_nonsocial_player_bonus" },
    { PopupTypeOf<HandTreePopupData>, "base/object/ui/popup/game", "popup_hand_tree" },
    { PopupTypeOf<BuyChipsGuidePopupData>, "base/object/ui/popup/common", "popup_buy_chips_guide" },
    { PopupTypeOf<FirstPurchaseGuidePopupData>, "base/object/ui/popup/common", "popup_first_purchase_guide" },
};
static_assert(std::size(kTemplates) == size_t(PopupType::NonSocialPlayerBonus2)); // the first without a file

// Compiled for each record of the list.
template <class Record> [[gnu::used]] PopupType PopupTypeOf()
{
    const auto* const listed =
        std::ranges::find(kTemplates, &PopupTypeOf<Record>, &PopupInstantFactory::Template::Type);
    return PopupType(listed - kTemplates);
}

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
