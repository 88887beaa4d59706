#pragma once
#include <vector>

#include "ui/popup/PopupRecord.h"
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

// One for each pop-up that there is, as tests open it that need nothing more of it.
inline std::vector<PopupRecord> PopupRecords()
{
    return {
        AchievementInfoPopupData { 12 },
        AchievementNoticePopupData { 12, 0.2f },
        AppUpdatePopupData(),
        BugReportPopupData(),
        BuyChipsGuidePopupData { 1000 },
        BuyinPopupData(),
        ChangeNamePopupData(),
        DailyBonusPopupData(),
        DealerGuidePopupData { { "", "Hi", 0.2f } },
        DebugConsolePopupData(),
        DebugLoginPopupData(),
        DoOverAgainPopupData(),
        EditPhotoPopupData(),
        ExchangePopupData(),
        FirstPurchaseGuidePopupData(),
        FreeChipsConfirmPopupData { 5000, ChipsReason::Daily },
        FriendAddConfirmPopupData { "Noor" },
        FriendDeleteConfirmPopupData(),
        FriendPopupData(),
        FriendYesNoPopupData { FriendYesNoPopupType::AddFriendRequest, "Noor", 7, 1 },
        HandTreePopupData(),
        HoldemTablePopupData(),
        ImageNotificationPopupData(),
        JoinTournamentPopupData(),
        LeaderBoardPopupData(),
        LevelUpRewardPopupData { { { 5, 2500 } } },
        MsgOkPopupData(),
        MsgYesNoPopupData(),
        NonSocialPlayerBonusPopupData(),
        ProfilePopupData(),
        PromotionInputPopupData(),
        PromotionRewardPopupData(),
        RangeGuidePopupData(),
        SettingPopupData(),
        ShopBuyConfirmPopupData { 1, 2, 1022 },
        ShopPopupData(),
        SocialPlayerBonusPopupData { { { "1001_tips", 1500 } } },
        ToastPopupData { "", "Hi", 0.2f },
        TopMsgYesNoPopupData(),
        TournamentBlindPopupData { 50 },
        TournamentResultPopupData { 5000, 2 },
        UserReportPopupData(),
        ValentinesDayPopupData(),
        ValentinesNotiPopupData { "Noor", 1, 2000, 0.2f },
        ValentinesResultPopupData { 166, 3 },
        ViewPhotoPopupData(),
    };
}
