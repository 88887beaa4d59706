/*
 * Opens the hand ladder popup and checks by position that its pointer finds the row of the best
 * hand, and that the popup keeps to its corner on screens of other shapes.
 */
#include "table/guide/HandTreePopup.h"

#include "data/texts/LanguageManager.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"
#include "engine/view/ScreenInfo.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

// The pointer's upper edge stands above the row of the best hand, and within half a row of it.
TEST_F(PopupTest, LadderPointsAtTheBestHand)
{
    LanguageManager::Instance()->Init("en");
    const Ref<IPopup> ladder = Open(PopupType::HandTree);
    SceneObject& pointer = *ladder->Object().FindPart("pointer");
    EXPECT_FALSE(pointer.IsActive()) << "who isn't in the hand has no cards";

    // Each row is found by its name under "text". Several cases hold a tempting weaker hand: 5h 4h
    // 3h 2h Ah with two kings is a straight flush, row 8, not a pair, row 1.
    const std::pair<const char*, const char*> kHands[] = { { "Ah 9d", "0" }, { "9h 9d", "1" },
        { "Ah Kh Qh Jh Th 2c 2d", "99" }, { "9h 8h 7h 6h 5h As Ad", "8" }, { "5h 4h 3h 2h Ah Ks Kd", "8" },
        { "5h 4s 3h 2h Ah Ks Qd", "4" } };
    for (const auto& [cards, row] : kHands) {
        static_cast<HandTreePopup&>(*ladder.Get()).UpdateHandType(cards);
        // Gives the pointer time to reach the new row before it is measured.
        Step(0.5f);
        const float above =
            pointer.LocalPosition().Y - ladder->Object().FindPart("text")->FindPart(row)->LocalPosition().Y;
        EXPECT_TRUE(pointer.IsActive());
        EXPECT_GT(above, 0) << cards;
        EXPECT_LT(above, 30) << cards;
    }
}

TEST_F(PopupTest, LadderStaysInItsCornerWhenTheScreenChanges)
{
    const Ref<IPopup> ladder = Open(PopupType::HandTree);
    Step(1);
    for (const auto& [width, height] : { std::pair(1092, 984), std::pair(1848, 720), std::pair(1024, 768) }) {
        ScreenInfo::SetSize(width, height);
        Step(0.1f);
        const Box box = WidgetBounds(ladder->Object());
        // Takes the upper left corner of the box. Screen Y grows upwards, so the top edge is
        // compared with the height.
        const Vector3 corner = Camera::ForLayer(ladder->Object().Layer())->ToScreen({ box.Min.X, box.Max.Y });
        EXPECT_NEAR(corner.X, 0, 30) << width;
        EXPECT_NEAR(corner.Y, height, 30) << width;
    }
}
