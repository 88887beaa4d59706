/*
 * Unfolds a drop-down list of four items, of which three rows fit, and checks scrolling, choosing,
 * staying on the screen and folding up. Rows are looked up by asking which object a touch at some
 * height would reach, so the checks cover what the user can hit and not just what exists. Heights
 * are counted from the middle of the closed control unless a test moves it.
 */
#include "engine/view/ChoiceList.h"

#include "TouchTest.h"
#include "engine/view/Label.h"

namespace {
// In a clipping view that is too low for the unfolded list.
struct ChoiceListTest : TouchTest {
    // The outer panel shows heights from 50 to -50 only. The unfolded rows lie at -40, -80 and
    // -120, so the lower two can be touched only if the list escapes that clip.
    SceneObject& top = Load(R"(
        <object><Panel clips="true" clipRegion="0 0 400 100" depth="3"/>
          <object name="choice"><Widget width="200" height="40"/><TouchBox/>
            <ChoiceList label="text" list="list" rows="list/view/startPos" back="list/back" rowsInView="3"/>
            <object name="text"><Label text="English"/></object>
            <object name="list" at="0 -20" active="false"><Panel/>
              <object name="back"><Widget width="200" height="100" pivot="top"/></object>
              <object name="view"><Panel clips="true" clipRegion="0 -40 200 80"/><ScrollArea/>
                <object name="startPos" at="0 -20"><RowList rowSize="40"/>
                  <object name="0"><Label width="200" height="40"/><TouchBox/><ScrollHandle/><object name="chosen"/></object>
                  <object name="1"><Label width="200" height="40"/><TouchBox/><ScrollHandle/><object name="chosen"/></object>
                  <object name="2"><Label width="200" height="40"/><TouchBox/><ScrollHandle/><object name="chosen"/></object>
                  <object name="3"><Label width="200" height="40"/><TouchBox/><ScrollHandle/><object name="chosen"/></object>
                </object>
              </object>
            </object>
          </object>
        </object>)");
    SceneObject& object = *top.FindPart("choice");
    ChoiceList& choice = *object.GetComponent<ChoiceList>();
    int chosen = 0;

    ChoiceListTest()
    {
        // Connected before the items are added: adding them already selects item 0, but must not
        // count as a choice.
        choice.Chosen.Add([this](ChoiceList&) { ++chosen; });
        const char* names[] = { "English", "한국어", "日本語", "Deutsch" };
        for (int i = 0; i < 4; ++i)
            choice.AddItem(names[i], i);
    }
    // Gives an empty string where a touch would hit nothing, or something without a label.
    std::string RowAt(float y)
    {
        const SceneObject* row = ScriptedFinger::WouldTouch(At(0, y));
        const Label* label = row ? row->GetComponent<Label>() : nullptr;
        return label ? label->Text() : "";
    }
};
} // namespace

TEST_F(ChoiceListTest, UnfoldsAndTakesTheChoice)
{
    EXPECT_EQ(*choice.Data().Get<int>(), 0);
    finger.Tap(object);
    ASSERT_TRUE(choice.IsOpen());
    EXPECT_EQ(RowAt(-40) + RowAt(-80) + RowAt(-120) + RowAt(-160), "English한국어日本語"); // not clipped by the view
    // The finger goes up by 60, but four rows of 40 in a window of 120 leave only 40 to scroll.
    // After settling, the last row stands at -120 and the third at -80, so the tap there picks
    // item 2.
    finger.Drag(At(0, -120), At(0, -60)); // scrolls, and stays open
    app.Step(1);
    EXPECT_EQ(RowAt(-120), "Deutsch");
    finger.Tap(At(0, -80));
    EXPECT_FALSE(choice.IsOpen());
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(choice.Text(), "日本語");
    EXPECT_EQ(object.FindPart<Label>("text")->Text(), "日本語");
    EXPECT_EQ(*choice.Data().Get<int>(), 2);
    EXPECT_EQ(object.FindPart("list")->LocalPosition(), Vector3(0, -20));
}

TEST_F(ChoiceListTest, StaysOnTheScreen)
{
    // Left in place, the rows would lie at -290, -330 and -370, beyond the screen's lower edge at
    // -320. Moved up, the third row is found 30 above the edge and the first one 90 higher.
    top.SetLocalPosition({ 0, -250 });
    finger.Tap(object);
    EXPECT_EQ(RowAt(-320 + 30 + 90) + RowAt(-320 + 30), "English日本語");
}

TEST_F(ChoiceListTest, FoldsUpWithoutAChoice)
{
    finger.Tap(object);
    finger.Tap(At(300, 200)); // elsewhere
    EXPECT_FALSE(choice.IsOpen());
    finger.Tap(object);
    finger.Tap(object);
    EXPECT_FALSE(choice.IsOpen());
    finger.Tap(object);
    // Hiding an ancestor folds the list up too.
    top.SetActive(false);
    EXPECT_FALSE(choice.IsOpen());
    choice.SetText("Klingon"); // by code, and unknown
    EXPECT_EQ(choice.Text(), "Klingon");
    // Text that matches no item is shown as it is, but has no data; neither this nor folding up
    // counts as a choice.
    EXPECT_FALSE(choice.Data());
    EXPECT_EQ(chosen, 0);
}
