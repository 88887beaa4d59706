/*
 * Fills a small database with rewards, opens the daily bonus popup for a given day and writes what
 * its slots show as text. The table is filled before the script that works on it is made, and the
 * script must be in place before the popup opens.
 */
#include "events/DailyBonusPopup.h"

#include "data/GameDB.h"
#include "data/GameScript.h"
#include "data/tables/DailyBonusScript.h"
#include "engine/view/Label.h"
#include "tests/ui/PopupTest.h"

// An event of 28 days with 100 chips for each day so far.
struct DailyBonusPopupTest : PopupTest {
    DailyBonusPopupTest()
    {
        days.Create(setup.Folders.Data + "/days.db");
        days.NonQuery("create table event_daily_login(day_idx, reward_chip)");
        for (int day = 1; day <= 28; ++day)
            days.NonQuery(
                "insert into event_daily_login values(" + std::to_string(day) + ", " + std::to_string(day * 100) + ")");
        GameScript::events.dailyBonus = std::make_unique<DailyBonusScript>(&days);
    }
    // From left to right: "Day1 $100" for a passed day or today, "2 $200" for one to come.
    std::string Days(int32_t today)
    {
        // The popup's data carries today's reward, so 5555 shows up for today in place of the
        // table's amount.
        const Ref<IPopup> popup = Open(DailyBonusPopupData { today, 5555 });
        std::string text;
        for (const DailyBonusSlot* const slot : popup->Object().GetComponentsBelow<DailyBonusSlot>()) {
            for (const SceneObject* const look : slot->Object().Children()) {
                // A slot has several looks as children, and only the active one is read. Each line
                // goes in front of the earlier ones, because the slots are found from right to
                // left.
                if (look->IsActive())
                    text = look->FindPart<Label>("badge/day")->Text() + " " + look->FindPart<Label>("money")->Text()
                        + "\n" + text;
            }
        }
        popup->Close();
        Step(1);
        return text;
    }
    kuvbase::GameDB days;
};

TEST_F(DailyBonusPopupTest, ShowsTheDaysAroundToday)
{
    EXPECT_EQ(Days(1), "Day1 $5,555\n2 $200\n3 $300\n4 $400\n5 $500\n6 $600\n7 $700\n");
    // Seven days are shown, with three on either side of today where possible. Near the ends the
    // window stops at day 1 or day 28, so day 26 shows 22 to 28.
    EXPECT_EQ(Days(10), "Day7 $700\nDay8 $800\nDay9 $900\nDay10 $5,555\n11 $1,100\n12 $1,200\n13 $1,300\n");
    EXPECT_EQ(Days(26), "Day22 $2,200\nDay23 $2,300\nDay24 $2,400\nDay25 $2,500\nDay26 $5,555\n27 $2,700\n28 $2,800\n");
}
