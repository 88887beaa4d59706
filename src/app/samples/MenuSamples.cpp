#include "app/samples/Sample.h"
#include "data/texts/TextId.h"
#include "table/guide/RangeGuide.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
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
    sample.Wait(1);
    Struct::Map<Struct::Text> ranges;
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
};
} // namespace

std::span<const SampleScreen> MenuSamples() { return kScreens; }
