/*
 * Opens the dealer's hint twice and checks its tap, its time on the screen and that a new hint
 * replaces the one before.
 */
#include "table/hud/DealerGuidePopup.h"

#include "engine/view/Label.h"
#include "tests/ui/PopupTest.h"

TEST_F(PopupTest, TheDealersLatestWordCounts)
{
    int taps = 0;
    const Ref<IPopup> first = Open(DealerGuidePopupData { { "New!", "Tap here", 5, [&] { ++taps; } } });
    EXPECT_EQ(first->Object().FindPart<Label>("title/explain")->Text(), "Tap here");
    finger.Tap(*first->Object().FindPart("plate"));
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(IsOpen(first));

    const Ref<IPopup> second = Open(DealerGuidePopupData { { "", "Wait a moment", 2 } });
    EXPECT_FALSE(IsOpen(first));
    // Without a title the text is in another part, "explain" instead of "title/explain".
    EXPECT_EQ(second->Object().FindPart<Label>("explain")->Text(), "Wait a moment");
    finger.Tap(*second->Object().FindPart("plate"));
    Step(1);
    EXPECT_TRUE(IsOpen(second));
    Step(1);
    EXPECT_FALSE(IsOpen(second)) << "stays as long as it was told";
}
