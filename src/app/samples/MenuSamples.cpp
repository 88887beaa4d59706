#include "app/samples/Sample.h"
#include "table/guide/RangeGuide.h"
#include "ui/popup/data/BonusPopupData.h"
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

constexpr SampleScreen kScreens[] = {
    { "menu", &ShowMainMenu },
    { "popup_range_guide", &ShowRangeGuide },
    { "daily_bonus", &ShowDailyBonus },
};
} // namespace

std::span<const SampleScreen> MenuSamples() { return kScreens; }
