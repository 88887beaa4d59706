/*
 * Lays out a window of days around today and plays today's check mark once the popup is open.
 * OnInit collects the slots, OnOpen gives each its day and then its place, and BeginOpen starts
 * the animation last. Placing has to follow the filling, because a slot's width and height on
 * screen depend on the look that SetData chose.
 */
#include "events/DailyBonusPopup.h"

#include "data/GameScript.h"
#include "data/tables/DailyBonusScript.h"
#include "engine/core/ComponentInfo.h"
#include "ui/UIManager.h"

static constexpr int32_t kGoalDayInterval = 7;
static constexpr float kCheckDelay = 0.5f;

using DayType = DailyBonusSlot::DayType;

void DailyBonusPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Field("rightGap", &DailyBonusPopup::rightGap);
    info.Field("topMiddleBottom", &DailyBonusPopup::topMiddleBottom);
    info.Handler("OnOK", &DailyBonusPopup::OnOK);
}

void DailyBonusPopup::OnInit()
{
    for (DailyBonusSlot* const slot : FindPart("background/view")->GetComponentsBelow<DailyBonusSlot>(true))
        _dailyBonusSlots.push_back(slot);
}

void DailyBonusPopup::OnOpen(const DailyBonusPopupData& data)
{
    SetDays(data.DayIndex, data.Reward);
    PlaceSlots();
}

// Today stands in the middle, except at both ends of the event.
void DailyBonusPopup::SetDays(int32_t today, Money reward)
{
    const DailyBonusScript& bonus = *GameScript::events.dailyBonus;
    const int32_t half = int32_t(_dailyBonusSlots.size() + 1) / 2, last = bonus.GetEndDayIdx();
    // The first slot is the rightmost, so this is the highest day shown and the loop counts down
    // from it. With seven slots half is 4: today 2 starts at 7 and ends at 1, today 10 starts at
    // 13 and puts 10 fourth, and with a last day of 28, today 26 starts at 28.
    int32_t day = today < half ? kGoalDayInterval : today > last - half ? last : today + half - 1;
    bool isUp = false;
    for (const Ref<DailyBonusSlot>& slot : _dailyBonusSlots) {
        if (day <= today) {
            const bool isToday = day == today;
            // Today's amount comes from the server's message, the other days' from the script
            // table.
            slot->SetData(isToday ? DayType::Today : DayType::Past, day, isToday ? reward : bonus.GetReward(day));
        } else {
            slot->SetData(
                day % kGoalDayInterval == 0 ? DayType::FutureGoal : DayType::Future, day, bonus.GetReward(day));
            slot->UpdateFutureConnector(day, isUp);
        }
        // Flips for passed days too, so that it stays in step with isOdd in PlaceSlots: a slot at
        // the top height gets the arrow down, one at the bottom height the arrow up.
        isUp = !isUp;
        --day;
    }
}

void DailyBonusPopup::PlaceSlots()
{
    float x = rightGap.X;
    bool isOdd = false;
    for (const Ref<DailyBonusSlot>& slot : _dailyBonusSlots) {
        const bool isFuture = slot->dayType() == DayType::Future || slot->dayType() == DayType::FutureGoal;
        const float y = !isFuture ? topMiddleBottom.Y : isOdd ? topMiddleBottom.Z : topMiddleBottom.X;
        slot->Object().SetLocalPosition({ x, y, 0 });
        slot->Object().SetActive(true);
        // Moves left by the width of this slot's current look plus the gap, as looks may differ in
        // width.
        x -= float(slot->GetWidth()) + rightGap.Y;
        isOdd = !isOdd;
    }
}

Routine DailyBonusPopup::BeginOpen()
{
    co_await IPopup::BeginOpen();
    co_await Seconds { kCheckDelay };
    for (const Ref<DailyBonusSlot>& slot : _dailyBonusSlots) {
        if (slot->dayType() == DayType::Today)
            slot->CheckToday();
    }
}

void DailyBonusPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
