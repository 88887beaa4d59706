/*
 * Checks the texts and the closing of two tournament pop-ups, one that goes by itself and one that
 * waits for a tap.
 */
#include "data/texts/LanguageManager.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/TablePopupData.h"

namespace {
class TournamentPopupsTest : public PopupTest {
protected:
    static std::string Text(const IPopup& popup, const char* path)
    {
        return popup.Object().FindPart<Label>(path)->Text();
    }
};
} // namespace

TEST_F(TournamentPopupsTest, NewBlindsShowForThreeSeconds)
{
    // The second round makes sure that a pop-up opened after another has closed gets its full time
    // too.
    for (int i = 0; i < 2; ++i) {
        const Ref<IPopup> popup = Open(TournamentBlindPopupData { 1500 });
        // The data holds the small blind only; the big one is shown as its double, 3,000.
        EXPECT_EQ(Text(*popup, "innerBackground/blinds"), "$1.5K / $3K");
        // Asking for all pop-ups of this type to close, with both flags false, must not cut its
        // time short.
        manager->CloseAllPopups(PopupType::TournamentBlind, false, false);
        Step(1.9f);
        // Ends the test if the pop-up has gone, as the next line dereferences it.
        ASSERT_TRUE(IsOpen(popup));
        EXPECT_EQ(popup->Object().GetComponent<Panel>()->Alpha(), 1);
        Step(0.8f);
        EXPECT_FALSE(IsOpen(popup));
    }
}

TEST_F(TournamentPopupsTest, ThePlaceAndAPrizeIfThereIsOne)
{
    LanguageManager::Instance()->Init("en");
    Ref<IPopup> popup = Open(TournamentResultPopupData { 1500000, 1 });
    EXPECT_EQ(Text(*popup, "innerBackground/prize"), "Place 1 / $1.5M");
    finger.Tap(*popup->Object().FindPart("ok"));
    Step(0.5f);
    EXPECT_FALSE(IsOpen(popup));
    popup = Open(TournamentResultPopupData { 0, 4 });
    // A prize of 0 leaves out the amount and the slash as well.
    EXPECT_EQ(Text(*popup, "innerBackground/prize"), "Place 4");
}
