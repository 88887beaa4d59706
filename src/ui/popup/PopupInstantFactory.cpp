/*
 * Turns a PopupType into a pop-up object. One table holds, for each type, the function that stands
 * for its record, the folder and name of its object file and, for some, a notice mark. Find uses
 * the type as an index into it, PopupTypeOf goes the other way, from record to type, and
 * Instantiate loads the file that the row names, builds the object and lets its IPopup set itself
 * up. The index works because the rows follow the order of the enum, which is checked when
 * compiling.
 */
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

using Template = PopupInstantFactory::Template;
using enum PopupType;

// Lets the last value of a row read as a word instead of a bare true; rows without it take that
// field's default.
static constexpr bool kNotice = true;
// A new type needs its row at the place given by its value in PopupType: BugReport has the value 3
// and so is the fourth row. No two rows may share a record, as PopupTypeOf gives the first row
// that names it, and the second type could not be reached from the record.
static constexpr Template kTemplates[] = {
    { MsgOk, PopupTypeOf<MsgOkPopupData>, "base/object/ui/popup/common", "popup_msg_ok" },
    { MsgYesNo, PopupTypeOf<MsgYesNoPopupData>, "base/object/ui/popup/common", "popup_msg_yesno" },
    { TopMsgYesNo, PopupTypeOf<TopMsgYesNoPopupData>, "base/object/ui/popup/common", "popup_top_msg_yesno" },
    { BugReport, PopupTypeOf<BugReportPopupData>, "base/object/ui/popup/common", "popup_bug_report" },
    { Profile, PopupTypeOf<ProfilePopupData>, "base/object/ui/popup/profile", "popup_profile" },
    { Buyin, PopupTypeOf<BuyinPopupData>, "base/object/ui/popup/game", "popup_buyin" },
    { DebugConsole, PopupTypeOf<DebugConsolePopupData>, "base/object/ui/popup/common", "popup_debugconsole" },
    { JoinTournament, PopupTypeOf<JoinTournamentPopupData>, "base/object/ui/popup/game", "popup_jointournament" },
    { Friend, PopupTypeOf<FriendPopupData>, "base/object/ui/popup/friend", "popup_friend" },
    { FriendYesNo, PopupTypeOf<FriendYesNoPopupData>, "base/object/ui/popup/friend", "popup_yesno_friend" },
    { FriendAddConfirm, PopupTypeOf<FriendAddConfirmPopupData>, "base/object/ui/popup/friend",
        "popup_addfriend_confirm", kNotice },
    { FriendDeleteConfirm, PopupTypeOf<FriendDeleteConfirmPopupData>, "base/object/ui/popup/friend",
        "popup_deletefriend_confirm", kNotice },
    { Shop, PopupTypeOf<ShopPopupData>, "base/object/ui/popup/shop", "popup_shop" },
    { ShopBuyConfirm, PopupTypeOf<ShopBuyConfirmPopupData>, "base/object/ui/popup/shop", "popup_shop_buy_confirm" },
    { DebugLogin, PopupTypeOf<DebugLoginPopupData>, "base/object/ui/popup/common", "popup_debuglogin" },
    { EditPhoto, PopupTypeOf<EditPhotoPopupData>, "base/object/ui/popup/common", "popup_edit_photo" },
    { FreeChipsConfirm, PopupTypeOf<FreeChipsConfirmPopupData>, "base/object/ui/popup/common", "popup_free_chip" },
    { ChangeName, PopupTypeOf<ChangeNamePopupData>, "base/object/ui/popup/common", "popup_change_name" },
    { TournamentBlind, PopupTypeOf<TournamentBlindPopupData>, "base/object/ui/popup/game", "popup_tournament_blind",
        kNotice },
    { TournamentResult, PopupTypeOf<TournamentResultPopupData>, "base/object/ui/popup/game",
        "popup_tournament_result" },
    { Setting, PopupTypeOf<SettingPopupData>, "base/object/ui/popup/game", "popup_setting" },
    { UserReport, PopupTypeOf<UserReportPopupData>, "base/object/ui/popup/common", "popup_user_report" },
    { PromotionInput, PopupTypeOf<PromotionInputPopupData>, "base/object/ui/popup/common", "popup_input_promo" },
    { PromotionReward, PopupTypeOf<PromotionRewardPopupData>, "base/object/ui/popup/game", "popup_promo_reward" },
    { Exchange, PopupTypeOf<ExchangePopupData>, "base/object/ui/popup/game", "popup_exchange" },
    { HoldemTable, PopupTypeOf<HoldemTablePopupData>, "base/object/ui/popup/lobby", "popup_holdemtable" },
    { Toast, PopupTypeOf<ToastPopupData>, "base/object/ui/popup/common", "popup_toast", kNotice },
    { AppUpdate, PopupTypeOf<AppUpdatePopupData>, "base/object/ui/popup/common", "popup_app_update" },
    { DealerGuide, PopupTypeOf<DealerGuidePopupData>, "base/object/ui/popup/common", "popup_dealer_guide", kNotice },
    { EventDoOverAgain, PopupTypeOf<DoOverAgainPopupData>, "base/object/event", "popup_event_dooveragain_set" },
    { DailyBonus, PopupTypeOf<DailyBonusPopupData>, "base/object/event", "popup_daily_bonus" },
    { ImageNotification, PopupTypeOf<ImageNotificationPopupData>, "base/object/ui/popup/game",
        "popup_image_notification" },
    { SocialPlayerBonus, PopupTypeOf<SocialPlayerBonusPopupData>, "base/object/ui/popup/game",
        "popup_social_player_bonus" },
    { LeaderBoard, PopupTypeOf<LeaderBoardPopupData>, "base/object/ui/popup/leader", "popup_leader_board" },
    { RangeGuide, PopupTypeOf<RangeGuidePopupData>, "base/object/ui/popup/game", "popup_range_guide" },
    { ViewPhoto, PopupTypeOf<ViewPhotoPopupData>, "base/object/ui/popup/common", "popup_view_photo" },
    { LevelUpReward, PopupTypeOf<LevelUpRewardPopupData>, "base/object/ui/popup/game", "popup_level_up" },
    { AchievementNotice, PopupTypeOf<AchievementNoticePopupData>, "base/object/ui/popup/profile",
        "popup_achievement_notice", kNotice },
    { ValentinesDay, PopupTypeOf<ValentinesDayPopupData>, "base/object/event", "popup_valentines_event" },
    { AchievementInfo, PopupTypeOf<AchievementInfoPopupData>, "base/object/ui/popup/profile",
        "popup_achievement_info" },
    { ValentinesResult, PopupTypeOf<ValentinesResultPopupData>, "base/object/event", "popup_valentines_result" },
    { ValentinesNoti, PopupTypeOf<ValentinesNotiPopupData>, "base/object/event", "popup_valentines_noti", kNotice },
    { NonSocialPlayerBonus, PopupTypeOf<NonSocialPlayerBonusPopupData>, "base/object/ui/popup/game",
        "popup_nonsocial_player_bonus" },
    { HandTree, PopupTypeOf<HandTreePopupData>, "base/object/ui/popup/game", "popup_hand_tree" },
    { BuyChipsGuide, PopupTypeOf<BuyChipsGuidePopupData>, "base/object/ui/popup/common", "popup_buy_chips_guide" },
    { FirstPurchaseGuide, PopupTypeOf<FirstPurchaseGuidePopupData>, "base/object/ui/popup/common",
        "popup_first_purchase_guide" },
};
// The values count from 0, so the number of rows must equal the value of the first type that has
// none. A row too few or too many stops the build.
static_assert(std::size(kTemplates) == size_t(NonSocialPlayerBonus2), "each PopupType before this one has a row here");
// Compares the place of each row with the value of its type. Were Friend (8) and Shop (12) to
// change places, the count above would still be right, and Find would give the wrong object file
// for both.
static_assert(std::ranges::all_of(kTemplates, [](const Template& row) { return &row == kTemplates + int(row.Type); }),
    "the rows stand in the order of PopupType");

// Compiled for each record of the list.
template <class Record> [[gnu::used]] PopupType PopupTypeOf()
{
    // Each record has its own copy of this function, and its row holds the address of that copy,
    // so the copy finds its row by looking for itself. For MsgOkPopupData that is the first row,
    // hence MsgOk. The record must have a row, since the result of the search is read without a
    // check.
    return std::ranges::find(kTemplates, &PopupTypeOf<Record>, &Template::OfRecord)->Type;
}

const PopupInstantFactory::Template* PopupInstantFactory::Find(PopupType popupType)
{
    // None is -1, which as size_t becomes the greatest value, so one comparison refuses it
    // together with the types past the last row.
    return size_t(popupType) < std::size(kTemplates) ? &kTemplates[size_t(popupType)] : nullptr;
}

// Gives null when the type has no row, when the file doesn't load or when Init throws, so the
// caller has one thing to check. Otherwise the object comes back built, and showing it is left to
// the caller.
RoutineOf<Ref<SceneObject>> PopupInstantFactory::Instantiate(PopupType popupType)
{
    const Template* file = Find(popupType);
    if (!file)
        co_return nullptr;
    // The row lies in a constant table, so the pointer to it stays valid however long the load
    // takes.
    const auto loaded = co_await ResourceLoader::Instance()->Await<ObjectTemplate>(file->Folder, file->Asset);
    if (!loaded)
        co_return nullptr;
    // The object is built a frame after the load ends, so this work isn't added to the frame in
    // which the file arrived. The routine holds on to what it loaded meanwhile.
    co_await NextFrame();
    SceneObject& made = loaded->Instantiate();
    // Switched off before Init, which therefore must not count on the object being active.
    made.SetActive(false);
    // An exception ends here and doesn't reach the caller: it is reported, and the object is
    // destroyed so that no half-made pop-up stays behind. An object without an IPopup on its root
    // skips Init and is returned as it is.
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
