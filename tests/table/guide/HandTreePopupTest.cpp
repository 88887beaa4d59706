#include "table/guide/HandTreePopup.h"

#include "data/texts/LanguageManager.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

// The pointer's upper edge stands above the row of the best hand, and within half a row of it.
TEST_F(PopupTest, LadderPointsAtTheBestHand)
{
    LanguageManager::Instance()->Init("en");
    const Ref<IPopup> ladder = Open(PopupType::HandTree);
    SceneObject& pointer = *ladder->Object().FindPart("pointer");
    EXPECT_FALSE(pointer.IsActive()) << "who isn't in the hand has no cards";

    const std::pair<const char*, const char*> kHands[] = { { "Ah 9d", "0" }, { "9h 9d", "1" },
        { "Ah Kh Qh Jh Th 2c 2d", "99" }, { "9h 8h 7h 6h 5h As Ad", "8" }, { "5h 4h 3h 2h Ah Ks Kd", "8" },
        { "5h 4s 3h 2h Ah Ks Qd", "4" } };
    for (const auto& [cards, row] : kHands) {
        static_cast<HandTreePopup&>(*ladder.Get()).UpdateHandType(cards);
        Step(0.5f);
        const float above =
            pointer.LocalPosition().Y - ladder->Object().FindPart("text")->FindPart(row)->LocalPosition().Y;
        EXPECT_TRUE(pointer.IsActive());
        EXPECT_GT(above, 0) << cards;
        EXPECT_LT(above, 30) << cards;
    }
}
