#pragma once
#include <string>
#include <string_view>

#include "ui/popup/PopupLayer.h"

// The kinds of pop-ups, for those who ask for one; who opens it needs its record alone. PopupInstantFactory says which
// record and object file each one has.
enum class PopupType : int {
    None = -1, // in questions and close calls: any
    MsgOk,
    MsgYesNo,
    TopMsgYesNo,
    BugReport,
    Profile,
    Buyin,
    DebugConsole,
    JoinTournament,
    Friend,
    FriendYesNo,
    FriendAddConfirm,
    FriendDeleteConfirm,
    Shop,
    ShopBuyConfirm,
    DebugLogin,
    EditPhoto,
    FreeChipsConfirm,
    ChangeName,
    TournamentBlind,
    TournamentResult,
    Setting,
    UserReport,
    PromotionInput,
    PromotionReward,
    Exchange,
    HoldemTable,
    Toast,
    AppUpdate,
    DealerGuide,
    EventDoOverAgain,
    DailyBonus,
    ImageNotification,
    SocialPlayerBonus,
    LeaderBoard,
    RangeGuide,
    ViewPhoto,
    LevelUpReward,
    AchievementNotice,
    ValentinesDay,
    AchievementInfo,
    ValentinesResult,
    ValentinesNoti,
    NonSocialPlayerBonus,
    HandTree,
    BuyChipsGuide,
    FirstPurchaseGuide,
    NonSocialPlayerBonus2, // this one and the rest have no object file
    HandTre2,
    BuyChipsGuide2,
    FirstPurchaseGuide2,
    Max
};

// Between values and their names. An unknown name gives Max, an unknown value "Max".
struct PopupType_CONVERTER {
    static PopupType toType(std::string_view typeStr, bool ignoreCase);
    static std::string toType(PopupType type);
};

// The same; Top and "Top" for what is unknown.
struct PopupLayer_CONVERTER {
    static PopupLayer toType(std::string_view typeStr, bool ignoreCase);
    static std::string toType(PopupLayer layer);
};
