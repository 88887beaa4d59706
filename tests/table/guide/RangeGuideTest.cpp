/*
 * Tests the starting hand guide and its editor popup, from parsing range texts to saving them on a
 * scripted server. The fixture creates a guide and feeds it a saved range, and tests then open the
 * editor, tap or slide over cells and read the marks back as text. Marks live in the popup until
 * they are saved, while the guide holds what was loaded or what the server accepted.
 */
#include "table/guide/RangeGuide.h"

#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/view/Input.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/HandRangeMessages.h"
#include "table/guide/RangeGuidePopup.h"
#include "tests/client/LoginTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(RangeGuideNames, ReadsRangesAndNamesHands)
{
    // Names follow each other without separators: a pair takes two characters, other hands three.
    // A capital S is accepted too and kept as written.
    EXPECT_THAT(RangeGuide::Parse("AAAKsAKoKK"), ElementsAre("AA", "AKs", "AKo", "KK"));
    EXPECT_THAT(RangeGuide::Parse("AKS22"), ElementsAre("AKS", "22"));
    EXPECT_THAT(RangeGuide::Parse(""), IsEmpty());
    // The higher card leads whatever the order given, so Tc Jc becomes JTs. Pairs carry no suffix.
    const std::tuple<const char*, const char*, const char*> kHands[] = { { "As", "Kd", "AKo" }, { "Kd", "As", "AKo" },
        { "Ah", "Kh", "AKs" }, { "7c", "7d", "77" }, { "2h", "Ad", "A2o" }, { "Tc", "Jc", "JTs" } };
    for (const auto& [first, second, name] : kHands)
        EXPECT_EQ(RangeGuide::NameOf({ first, second }), name);
}

namespace {
class RangeGuideTest : public LoginTest {
protected:
    RangeGuideTest()
    {
        RangeGuide::Create();
        guide = ui->rangeGuide.get();
        Load();
    }
    // Only key 0 is filled, which is the ring game range; the tournament range stays empty.
    void Load()
    {
        Struct::Map<Struct::Text> saved;
        saved.Add({ 0, "AAAKs72o" });
        guide->OnLoadedHandRange(saved);
    }
    // The handler for the answer is registered before logging in. It does nothing itself, since
    // the tests ask the guide what it holds.
    void LogInToSave()
    {
        GameClient::Instance()->gameNetworkManager()->packetHandler->RegisterDispatcher(&OnSaved);
        LogIn();
    }
    static void OnSaved(const Response::SaveHandRange&) { }
    // Replaces both references, so the slider always belongs to the popup opened last.
    void Open(HandRangeType type)
    {
        popup = PopupTest::Open(RangeGuidePopupData { type });
        slider = popup->Object().Find<Slider>("slider");
    }
    SceneObject& Cell(const char* hand) { return *popup->Object().FindPart("grid/view/startPos")->FindPart(hand); }
    // Puts a space after each name, the last one too; CheckedCount relies on this and counts the
    // spaces.
    std::string Checked()
    {
        std::string hands;
        for (RangeGuideObj* const cell : popup->Object().GetComponentsBelow<RangeGuideObj>(true))
            hands += cell->IsChecked() ? cell->caption() + " " : "";
        return hands;
    }
    std::string Share() { return popup->Object().FindPart<Label>("topRatio")->Text(); }
    size_t CheckedCount() { return size_t(std::ranges::count(Checked(), ' ')); }

    RangeGuide* guide = nullptr;
    Ref<IPopup> popup;
    Ref<Slider> slider;
};
} // namespace

TEST_F(RangeGuideTest, ShowsTheRangeItWasOpenedFor)
{
    Open(HandRangeType::Ring);
    EXPECT_EQ(Checked(), "AA AKs 72o ");
    EXPECT_EQ(Share(), "Top 1.8%"); // 3 of 169
    popup->Close();
    Step(0.5f);
    Open(HandRangeType::Tournament);
    EXPECT_EQ(Checked(), "");
    EXPECT_EQ(Share(), "Top 0%");
}

TEST_F(RangeGuideTest, WhatThePlayerMarksStaysUntilTheNextOpening)
{
    Open(HandRangeType::Ring);
    popup->Object().FindPart<Toggle>("opponents/8")->SetValue(true);
    finger.Tap(Cell("AA"));
    // An update of the player's data while the editor is open must not bring back the saved marks.
    MyUserData::Instance()->UpdateBankroll(5);
    Step(0.1f);
    EXPECT_EQ(Checked(), "AKs 72o ");
    popup->Close();
    Step(0.5f);
    Open(HandRangeType::Ring);
    EXPECT_EQ(Checked(), "AA AKs 72o ");
    EXPECT_TRUE(popup->Object().FindPart<Toggle>("opponents/1")->Value());
}

TEST_F(RangeGuideTest, TwoEditorsGetTheAnswer)
{
    guide->OnLoadedHandRange({});
    Open(HandRangeType::Ring);
    // Kept aside because the member is about to be overwritten by the second editor.
    const Ref<IPopup> first = popup;
    popup = PopupTest::Open(RangeGuidePopupData { HandRangeType::Ring }, table);
    for (const Ref<IPopup>& one : { first, popup })
        EXPECT_TRUE(one->Object().FindPart("grid/view")->IsActive());
}

TEST_F(RangeGuideTest, TapsSwitchAndSlidesOnlyCheck)
{
    Open(HandRangeType::Ring);
    finger.Tap(Cell("AA"));
    // Two of 169 hands are left, 1.18 percent, shown as 1.2.
    EXPECT_EQ(Share(), "Top 1.2%");
    finger.Tap(Cell("KK"));
    Step(0.1f);
    EXPECT_EQ(Checked(), "AKs KK 72o ");
    finger.Press(finger.PlaceOf(Cell("AKs")));
    Step(0.5f);
    finger.Release();
    Step(0.1f);
    EXPECT_EQ(Checked(), "AKs KK 72o ") << "held long, it is a slide";
    // Press and release come before any frame. The two slow frames add up to the 0.5 of the long
    // hold above, yet this must count as a tap.
    finger.Press(finger.PlaceOf(Cell("AKs")));
    finger.Release();
    App::Get().StepFrame(0.25);
    App::Get().StepFrame(0.25);
    EXPECT_EQ(Checked(), "KK 72o ") << "a tap, though the phone is slow";
}

TEST_F(RangeGuideTest, ASlideEndsWithTheReleaseWhereverThatIs)
{
    Open(HandRangeType::Ring);
    const Vector2 outside { 5, 5 };
    finger.Drag(finger.PlaceOf(Cell("AA")), outside);
    const std::string before = Checked();
    // This press begins outside the grid, so moving onto 99 must not check it; it would if the
    // earlier slide were still going on.
    finger.Press(outside);
    Step(0.1f);
    finger.MoveTo(finger.PlaceOf(Cell("99")));
    Step(0.5f);
    EXPECT_EQ(Checked(), before);
    finger.Release();
}

TEST_F(RangeGuideTest, ChecksTheStrongestShare)
{
    Open(HandRangeType::Ring);
    slider->SetValue(0.0137f);
    EXPECT_NEAR(slider->Value(), 0.01f, 1e-6);
    // The share is taken of 169 hands and comes to a whole number: half is 84.5 and gives 85.
    const std::pair<float, size_t> kShares[] = { { 0.005f, 1 }, { 0.5f, 85 }, { 1, 169 }, { 0, 0 } };
    for (const auto& [share, count] : kShares) {
        slider->SetValue(share);
        EXPECT_EQ(CheckedCount(), count) << share;
    }
    slider->SetValue(0.04f);
    const std::string against1 = Checked();
    popup->Object().FindPart<Toggle>("opponents/8")->SetValue(true);
    // The number of opponents changes which hands rank as strongest, not how many are taken: 4
    // percent is 6.76, so 7 either way.
    EXPECT_NE(Checked(), against1);
    EXPECT_EQ(CheckedCount(), 7u);
}

TEST_F(RangeGuideTest, WhatIsNotYetLoadedIsNotReplaced)
{
    LogInToSave();
    // Creates a guide that has loaded nothing. The fixture's pointer must be fetched again, as it
    // referred to the previous one.
    RangeGuide::Create();
    guide = ui->rangeGuide.get();
    Open(HandRangeType::Ring);
    const auto save = [this] {
        finger.Tap(*popup->Object().FindPart("save"));
        Step(1);
    };
    // Saving now must not send the empty grid as the player's range, or AA would be missing after
    // the load.
    save();
    Load();
    save();
    EXPECT_TRUE(guide->ExistsInGuide(HandRangeType::Ring, "AA"));
    finger.Tap(Cell("AA"));
    Step(0.1f);
    save();
    EXPECT_FALSE(guide->ExistsInGuide(HandRangeType::Ring, "AA"));
}

TEST_F(RangeGuideTest, KeepsOnlyWhatTheServerSaved)
{
    LogInToSave();
    // Applies to the first request alone. Both are sent before time is stepped, so each answer
    // must be matched to its own range type.
    servers.Game().Refuse(ResultCode::Fail);
    guide->RequestToSave(HandRangeType::Ring, { "KK" });
    guide->RequestToSave(HandRangeType::Tournament, { "QQ" });
    Step(0.5f);
    EXPECT_TRUE(guide->ExistsInGuide(HandRangeType::Ring, "AA"));
    EXPECT_FALSE(guide->ExistsInGuide(HandRangeType::Ring, "KK"));
    EXPECT_TRUE(guide->ExistsInGuide(HandRangeType::Tournament, "QQ"));
}
