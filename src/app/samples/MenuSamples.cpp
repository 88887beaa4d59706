/*
 * Shows the menu and the pop-ups that open over it, from the daily bonus to the leader board; only
 * the level-up reward is shown at a table. Most samples go to their place and pass one record to
 * Sample::Open, which also waits and puts in the photos. The range guide and the leader board need
 * more: their content is handed over separately, as an answer of a server would bring it.
 */
#include "app/samples/Sample.h"
#include "data/texts/TextId.h"
#include "engine/time/WallClock.h"
#include "leaderboard/LeaderBoardAnswers.h"
#include "protocol/BoardWeek.h"
#include "table/guide/RangeGuide.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/PlainPopupData.h"
#include "ui/popup/data/TablePopupData.h"

namespace {
void ShowMainMenu(Sample& sample)
{
    sample.GoToMenu();
    Sample::OfferBonus();
}

void ShowRangeGuide(Sample& sample)
{
    sample.GoToMenu();
    UIManager::Instance()->OpenPopupCommon(RangeGuidePopupData { HandRangeType::Ring });
    // The guide gets a second to open before its ranges are handed to it directly.
    sample.Wait(1);
    Struct::Map<Struct::Text> ranges;
    // The hands follow each other without a separator: a pair takes two characters, any other hand
    // three, with s for suited and o for offsuit.
    ranges.Add().Value = "AAKKQQJJTT9988776655AKsAQsAJsATsA9sA8sA7sA6sA5sKQsKJsKTsK9sQJsQTsQ9sJTsJ9sT9s"
                         "AKoAQoAJoAToKQoKJoQJo";
    UIManager::Instance()->rangeGuide->OnLoadedHandRange(ranges);
}

void ShowDailyBonus(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(DailyBonusPopupData { 3, 2000 });
    sample.Wait(2); // for the check mark
}

void ShowLevelUp(Sample& sample)
{
    sample.Sit();
    sample.Open(LevelUpRewardPopupData { { { 9, 4500 } } });
}

void ShowPrize(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(TournamentResultPopupData { 24'300, 2 });
}

void ShowNoPrize(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(TournamentResultPopupData { 0, 7 });
}

void ShowPurchase(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(MsgOkPopupData { Text(TextId::PurchaseThanks), {}, { "atlas_item_common", "chips_3" } });
}

// Both boards are filled whichever tab is asked for, and before the pop-up opens. The tab is a
// path below the pop-up and has to exist there.
void ShowBoard(Sample& sample, const char* tab)
{
    sample.GoToMenu();
    Response::GetRankWeeklyHotPlayer popular { .Result = 1 };
    Response::GetRankWeeklySumWonMoney chips { .Result = 1 };
    // The week is worked out from the present time, so the boards are always those of the current
    // week.
    popular.YearWeek = chips.YearWeek = std::to_string(BoardWeek(WallClock::UtcNow()));
    for (uint64_t rank = 1; rank <= std::size(Sample::People); ++rank) {
        // Ranks 1 to 9 give the seats 2, 4, 6, 8, 1, 3, 5, 7 and 0. As 2 and 9 have no common
        // divisor, nobody comes twice.
        const int32_t seat = int32_t(rank * 2 % std::size(Sample::People));
        const char* const name = Sample::People[seat].Name;
        if (rank <= 3)
            popular.UserInfoList.Add({ .Rank = rank, .UniqueID = Sample::Uid(seat), .AccountName = name, .Level = 8 });
        // The rank change runs through 5, 3, 1, 6, 4, 2, 0, 5, 3, so one line has none. The chips
        // fall with the rank: 4,310,000, then 2,155,000, then 1,436,666.
        chips.UserInfoList.Add({ .Rank = rank,
            .RankChange = rank * 5 % 7,
            .UniqueID = Sample::Uid(seat),
            .AccountName = name,
            .Level = 8,
            .SumWonMoney = 4'310'000 / rank });
    }
    GamePacketDispatcher_Response::GetRankWeeklyHotPlayer(popular);
    GamePacketDispatcher_Response::GetRankWeeklySumWonMoney(chips);
    sample.Open(LeaderBoardPopupData {});
    Sample::Tap(*PopupManager::Instance()->GetOpenedFirstPopup(PopupType::LeaderBoard), tab);
    sample.Wait(1);
    // Open looked for photos before the tap, so what the tab has brought needs another round.
    sample.ShowPhotos();
}

void ShowPopularPlayers(Sample& sample) { ShowBoard(sample, "tabMenu/popularPlayers"); }
void ShowMostChips(Sample& sample) { ShowBoard(sample, "tabMenu/mostChips"); }

void ShowAward(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(AchievementInfoPopupData { 13 });
}

constexpr SampleScreen kScreens[] = {
    { "menu", &ShowMainMenu },
    { "popup_range_guide", &ShowRangeGuide },
    { "daily_bonus", &ShowDailyBonus },
    { "level_up", &ShowLevelUp },
    { "sitngo_result", &ShowPrize },
    { "sitngo_result_none", &ShowNoPrize },
    { "purchase_thanks", &ShowPurchase },
    { "award", &ShowAward },
    { "popup_leader_board", &ShowPopularPlayers },
    { "leader_board_chips", &ShowMostChips },
};
} // namespace

std::span<const SampleScreen> MenuSamples() { return kScreens; }
