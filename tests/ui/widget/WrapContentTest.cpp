/*
 * Runs one list along both axes and from either edge, and checks which items stand in a view of
 * 300 units after moves, jumps and resets. MakeList builds the scene from the test's parameter and
 * sets list and area, so every test calls it first. Scroll moves the area by a way that means the
 * same in each direction, and Items checks every slot before it gives the visible ones. So the
 * tests can state plain item numbers that hold for all directions.
 */
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Widget.h"
#include "tests/GameTest.h"
#include "ui/widget/UIWrapContentEx.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct Case {
    const char* Name;
    bool IsHorizontal, IsOpposite, KnowsSizes;
};

// A view of 300 units over a list whose rows have 40, 60 or 100 of them, with gaps of 10.
class WrapContentTest : public GameTest, public testing::WithParamInterface<Case> {
protected:
    static int SizeOf(int item) { return item % 3 == 0 ? 100 : item % 3 == 1 ? 60 : 40; }

    void MakeList(int count, bool loop = false, int start = 0)
    {
        const auto [name, isHorizontal, isOpposite, knowsSizes] = GetParam();
        SceneObject& root = Make(isHorizontal
                ? R"(<object><Panel width="300" height="50" clips="true"/><ScrollArea movement="Horizontal"/></object>)"
                : R"(<object><Panel width="50" height="300" clips="true"/><ScrollArea/></object>)");
        area = root.GetComponent<ScrollArea>();
        // The list's origin lies at the edge where it begins.
        SceneObject& object = SceneObject::Create("list", &root);
        // The view reaches from -150 to 150 around the panel's middle. A list to the right or up
        // begins at -150, one to the left or down at 150.
        const float edge = isOpposite ? 150 : -150;
        object.SetLocalPosition(isHorizontal ? Vector3(edge, 0) : Vector3(0, edge));
        list = &object.AddComponent<UIWrapContentEx>();
        list->slotPoolSize = 12;
        list->maxCount = count;
        list->startIndex = start;
        list->loop = loop;
        list->gap = 10;
        list->oppositeDir = isOpposite;
        // A slot is used again for other items, so its size is set at each call, and its Widget
        // may already be there.
        list->onAdded.Add([this](SceneObject& slot, int item) {
            ++added;
            Widget& widget = slot.GetOrAddComponent<Widget>();
            const int size = SizeOf(item);
            widget.SetSize(GetParam().IsHorizontal ? size : 50, GetParam().IsHorizontal ? 50 : size);
            // Each begins at its origin.
            widget.SetRawPivot(GetParam().IsHorizontal ? (GetParam().IsOpposite ? Pivot::Right : Pivot::Left)
                                                       : (GetParam().IsOpposite ? Pivot::Top : Pivot::Bottom));
        });
        list->onRemoved.Add([this](SceneObject&, int) { ++removed; });
        if (knowsSizes) {
            // Bounds as seen from the item's own origin: item 1 reaches from 0 to 60, or from -60
            // to 0 in an opposite list. They must agree with the size that onAdded sets.
            list->queryBoundsHandler = [](int item) {
                const float size = float(SizeOf(item)) * (GetParam().IsOpposite ? -1 : 1);
                Box box;
                box.Add(Vector3());
                box.Add(GetParam().IsHorizontal ? Vector3(size, 0) : Vector3(0, size));
                return box;
            };
        }
        app.StepFrame();
        app.StepFrame();
    }

    // Toward higher items, or back.
    void Scroll(float way)
    {
        // Higher items come into sight when the content moves against the list's direction:
        // Scroll(60) moves a list to the right by -60 in x, one that goes down by 60 in y.
        const float sign = GetParam().IsOpposite ? 1 : -1;
        area->MoveBy(GetParam().IsHorizontal ? Vector2 { way * sign, 0 } : Vector2 { 0, way * sign });
    }

    // The items in sight, from the list's beginning on, after a look at each slot: all stand where they must.
    std::vector<int> Items()
    {
        std::vector<int> items;
        const Panel& panel = area->GetPanel();
        const Vector4 clip = panel.FinalClipRegion();
        const float middle = GetParam().IsHorizontal ? clip.X : clip.Y;
        // The far edge of the slot before, empty for the first one. Slots run by rising x or y,
        // each 10 behind the last.
        std::optional<float> end;
        for (const auto& slot : list->slots()) {
            EXPECT_TRUE(slot.trans->IsActive());
            EXPECT_EQ(slot.trans->Name(), std::to_string(slot.realIndex));
            const Box box = WidgetBounds(*slot.trans, &panel.Object());
            const float min = GetParam().IsHorizontal ? box.Min.X : box.Min.Y;
            const float max = GetParam().IsHorizontal ? box.Max.X : box.Max.Y;
            EXPECT_NEAR(max - min, SizeOf(slot.realIndex), 0.01f);
            if (end) {
                EXPECT_NEAR(min, *end + 10, 0.01f);
            }
            end = max;
            if (min < middle + 150 && max > middle - 150)
                items.push_back(slot.realIndex);
        }
        // Rising coordinates mean falling item numbers in an opposite list, so the result is
        // turned round.
        if (GetParam().IsOpposite)
            std::reverse(items.begin(), items.end());
        return items;
    }
    size_t LiveObjects() const { return list->Object().Children().size(); }

    Ref<UIWrapContentEx> list;
    Ref<ScrollArea> area;
    int added = 0, removed = 0;
};

// Items 0 to 2 with their gaps take 230 units: each three more begin 230 further.
TEST_P(WrapContentTest, RowsFollowTheView)
{
    MakeList(10000);
    EXPECT_THAT(Items(), ElementsAre(0, 1, 2, 3));
    Scroll(60);
    EXPECT_THAT(Items(), ElementsAre(0, 1, 2, 3, 4));
    Scroll(60);
    EXPECT_THAT(Items(), ElementsAre(1, 2, 3, 4, 5));
    // 2300 units are ten times 230, so the view shows the same picture thirty items further on.
    // The 242 steps back undo these and the 120 before.
    for (int i = 0; i < 230; ++i)
        Scroll(10);
    EXPECT_THAT(Items(), ElementsAre(31, 32, 33, 34, 35));
    for (int i = 0; i < 242; ++i)
        Scroll(-10);
    EXPECT_THAT(Items(), ElementsAre(0, 1, 2, 3));
    EXPECT_TRUE(area->IsRestricted());
    EXPECT_EQ(LiveObjects(), 12u);
    EXPECT_EQ(added - removed, int(list->slots().size()));
}

TEST_P(WrapContentTest, TheEndDrawsTheListBack)
{
    MakeList(6); // 450 units long
    EXPECT_FALSE(area->IsRestricted());
    Scroll(50);
    EXPECT_TRUE(area->IsRestricted());
    Scroll(100);
    EXPECT_THAT(Items(), ElementsAre(1, 2, 3, 4, 5));
    // The view now spans 350 to 650 of a list that ends at 450: moving alone doesn't stop at the
    // end, GoTo brings it back to 150 to 450.
    Scroll(200);
    EXPECT_THAT(Items(), ElementsAre(4, 5));
    EXPECT_TRUE(area->IsRestricted());
    // GoTo counts from the left and from the top, so a list to the right or down begins at 0, one
    // to the left or up at 1.
    const float begin = GetParam().IsHorizontal == GetParam().IsOpposite ? 1 : 0;
    area->GoTo(1 - begin, 1 - begin);
    EXPECT_THAT(Items(), ElementsAre(1, 2, 3, 4, 5));
    area->GoTo(begin, begin);
    EXPECT_THAT(Items(), ElementsAre(0, 1, 2, 3));
}

TEST_P(WrapContentTest, ALoopGoesOnInBothDirections)
{
    MakeList(7, true);
    Items();
    // One round takes 570 units, the gap after item 6 included. The view now begins 230 before
    // item 0, just where item 4 does; the 3300 units there and back pass more than five rounds.
    Scroll(-230);
    EXPECT_THAT(Items(), ElementsAre(4, 5, 6, 0));
    for (int i = 0; i < 100; ++i)
        Scroll(-33);
    for (int i = 0; i < 100; ++i)
        Scroll(33);
    EXPECT_THAT(Items(), ElementsAre(4, 5, 6, 0));
    EXPECT_FALSE(area->IsRestricted());
}

TEST_P(WrapContentTest, BeginsAnywhere)
{
    MakeList(100, false, 30);
    EXPECT_EQ(Items().front(), 30);
    Scroll(-120);
    // Item 28 begins exactly at the edge; item 32 only touches the other one and so isn't in
    // sight.
    EXPECT_THAT(Items(), ElementsAre(28, 29, 30, 31));

    for (const int outside : { -1, 100 }) {
        // Starts outside 0 to 99 count as 0. The way forward undoes the -120 from before, so that
        // each reset finds the view where it first stood.
        list->startIndex = outside;
        Scroll(120);
        list->ResetContents();
        EXPECT_THAT(Items(), ElementsAre(0, 1, 2, 3));
        Scroll(-120);
    }
}

// The last items can't fill the view: those before lie ready, so that the area can draw them into it.
TEST_P(WrapContentTest, BeginsAtItsEnd)
{
    MakeList(100, false, 99);
    EXPECT_EQ(Items().back(), 99);
    const auto& slots = list->slots();
    EXPECT_GE(slots.back().Place.Max - slots.front().Place.Min, 300);
}

// After a reset far from the beginning the same rows are there as before.
TEST_P(WrapContentTest, IsFilledAnewWhereItStands)
{
    MakeList(10000);
    for (int i = 0; i < 50; ++i)
        Scroll(46);
    const std::vector<int> before = Items();
    list->ResetContents();
    EXPECT_EQ(Items(), before);
    Scroll(-100);
    EXPECT_LT(Items().front(), before.front());
}

TEST_P(WrapContentTest, ALongWayAtOnce)
{
    MakeList(10000);
    const int first = added;
    Scroll(230 * 100 + 20);
    EXPECT_EQ(list->slots().back().trans->IsActive(), true);
    // A list that can ask for sizes needn't add the 300 items it passes.
    if (GetParam().KnowsSizes) {
        EXPECT_LT(added - first, 10);
    }
    Scroll(1);
    EXPECT_THAT(Items(), ElementsAre(300, 301, 302, 303));
    Scroll(-230 * 50);
    Scroll(-1);
    EXPECT_THAT(Items(), ElementsAre(150, 151, 152, 153));
}

TEST_P(WrapContentTest, SmallAndStrangeLists)
{
    MakeList(2);
    EXPECT_THAT(Items(), ElementsAre(0, 1));
    list->maxCount = 1;
    list->ResetContents();
    EXPECT_THAT(Items(), ElementsAre(0));
    list->maxCount = 0; // the last one was deleted
    list->ResetContents();
    EXPECT_THAT(list->slots(), IsEmpty());
    // Pooled objects stay children of the list when no item needs them.
    for (const SceneObject* slot : list->Object().Children())
        EXPECT_FALSE(slot->IsActive());
    list->maxCount = 1;
    // Slots without a size never fill a view, not even in a loop.
    list->onAdded.Clear();
    list->onAdded.Add([](SceneObject& slot, int) { slot.GetOrAddComponent<Widget>().SetSize(0, 0); });
    // Bounds or a gap would give the empty rows a length, which would fill the view after all.
    list->queryBoundsHandler = {};
    list->gap = 0;
    list->loop = true;
    list->ResetContents();
    EXPECT_LE(list->slots().size(), 4u);
}

INSTANTIATE_TEST_SUITE_P(Directions, WrapContentTest,
    testing::Values(Case { "Right", true, false, false }, Case { "Left", true, true, false },
        Case { "Up", false, false, false }, Case { "Down", false, true, false },
        Case { "DownKnown", false, true, true }, Case { "RightKnown", true, false, true }),
    [](const auto& info) { return info.param.Name; });
} // namespace
