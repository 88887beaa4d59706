/*
 * Checks the widgets of the interface: layout at the screen's edges, two kinds of tabs, pictures
 * and banners from the web, buttons, a font that can vary and the edge of a scrolled list. Objects
 * come from markup and, where places on the screen matter, hang under a root with a camera. The
 * tests then resize, touch, switch or load, step frames and look at places, visible parts, counts
 * and log lines. The web tests ask a server that they start themselves and that gives the answers
 * set for each path.
 */
#include "engine/view/Button.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/Picture.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/TouchBox.h"
#include "engine/view/Tweens.h"
#include "standin/web/WebServer.h"
#include "tests/GameTest.h"
#include "ui/widget/DownloadTexture.h"
#include "ui/widget/TabView.h"
#include "ui/widget/TabViewVer2.h"
#include "ui/widget/UILabelVariantFont.h"
#include "ui/widget/UIRectLayout.h"
#include "ui/widget/WWWBannerHtmlImageLink.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class WidgetsTest : public GameTest {
protected:
    // The screen that one sees: a camera over an interface 640 units high.
    SceneObject& MakeRoot()
    {
        // Place looks up its camera by layer, so a camera has to exist before places on the screen
        // can be asked for.
        SceneObject& camera = SceneObject::Create("camera");
        camera.AddComponent<Camera>();
        return Make(R"(<object name="root"><UIRoot/><Panel/></object>)");
    }
};

// --- layout at the screen's edges

class RectLayoutTest : public WidgetsTest {
protected:
    // Its place on the screen: left, bottom, right, top.
    std::vector<int> Place(const Component& component)
    {
        const Rect& rect = *Rect::Of(component.Object());
        // Corners 0 and 2 lie opposite each other, bottom left and top right, which is enough for
        // an upright rectangle.
        const auto corners = rect.WorldCorners();
        const Camera& camera = *Camera::ForLayer(0);
        const Vector3 min = camera.ToScreen(corners[0]), max = camera.ToScreen(corners[2]);
        return { int(std::lround(min.X)), int(std::lround(min.Y)), int(std::lround(max.X)), int(std::lround(max.Y)) };
    }
    UIRectLayout& MakeBox(Vector3 place, int width, int height)
    {
        SceneObject& object = Make("<object><Widget/><UIRectLayout/></object>", &root);
        object.SetLocalPosition(place);
        Rect::Of(object)->SetSize(width, height);
        return *object.GetComponent<UIRectLayout>();
    }
    void SetScreen(int width, int height)
    {
        // The layout follows a new size in the frames after it, so places are asked for only when
        // two of them have passed.
        ScreenInfo::SetSize(width, height);
        app.StepFrame();
        app.StepFrame();
    }
    SceneObject& root = MakeRoot();
};

TEST_F(RectLayoutTest, KeepsDistancesOnAnyScreen)
{
    SetScreen(1280, 640); // a unit is a pixel
    UIRectLayout& menu = MakeBox({ -580, 280 }, 100, 60); // 10 from the left, 10 from the top
    // A null target means the edge of the screen. AddData takes no distance but keeps the one that
    // the box has at this moment, so the box must be placed before.
    menu.AddData(UIRectLayout::Edge::Left, nullptr);
    menu.AddData(UIRectLayout::Edge::Top, nullptr);
    // The bar reaches from -400 to 600. That is 130 to the right of the menu, which ends at -530,
    // and 40 short of the screen's edge at 640.
    UIRectLayout& bar = MakeBox({ 100, 280 }, 1000, 40); // from the menu to 40 before the right edge
    bar.AddData(UIRectLayout::Edge::Right, nullptr);
    bar.AddData(UIRectLayout::Edge::Left, Rect::Of(menu.Object()));
    EXPECT_THAT(Place(menu), ElementsAre(10, 570, 110, 630));
    EXPECT_THAT(Place(bar), ElementsAre(240, 580, 1240, 620));

    SetScreen(2000, 1280); // twice as high, so all is twice as large
    EXPECT_THAT(Place(menu), ElementsAre(20, 1140, 220, 1260));
    // Twice the distances give 220 + 2 * 130 = 480 and 2000 - 2 * 40 = 1920. The bar gives way in
    // its width, which is now 720 units instead of 1000.
    EXPECT_THAT(Place(bar), ElementsAre(480, 1160, 1920, 1240));

    // One rule an edge; without any, nothing moves.
    bar.AddData(UIRectLayout::Edge::Right, nullptr);
    EXPECT_EQ(bar.GetData().size(), 2u);
    bar.ClearData();
    SetScreen(1280, 640);
    // The bar keeps the place and width it had last, centre 100 and 720 units. From the middle at
    // 640 that is 640 - 260 = 380 to 640 + 460 = 1100.
    EXPECT_THAT(Place(bar), ElementsAre(380, 580, 1100, 620));
}

TEST_F(RectLayoutTest, ChildrenTakeTheRulesWithTheirOwnDistances)
{
    SetScreen(1280, 640);
    UIRectLayout& menu = MakeBox({}, 100, 100);
    menu.AddData(UIRectLayout::Edge::Left, nullptr);
    SceneObject& child = Make(R"(<object><Widget width="20" height="20"/></object>)", &menu.Object());
    menu.AttachThisLayoutsToChildren();
    ASSERT_TRUE(child.GetComponent<UIRectLayout>());
    // The child is 20 wide in the middle, so its left edge at -10 is 630 away from the screen's at
    // -640. The menu's own distance would be 590.
    EXPECT_EQ(child.GetComponent<UIRectLayout>()->GetData()[0].space, 630);
    // Only the children lose their layout; the box that handed it out keeps its own.
    menu.DestroyRectLayoutOfChildren();
    app.StepFrame();
    EXPECT_FALSE(child.GetComponent<UIRectLayout>());
    EXPECT_TRUE(menu.Object().GetComponent<UIRectLayout>());
}

// --- tabs

class TabsTest : public WidgetsTest {
protected:
    TabsTest()
    {
        // The tabs report bad ids as debug lines, which the log has to let through. Taking the log
        // then drops what came before.
        LogWriter::CanLogDebug(true);
        log.Take();
    }
    // The switch is static and would otherwise stay on for the tests that follow.
    ~TabsTest() override { LogWriter::CanLogDebug(false); }

    // Stands in for the loading of a page. The id is also its time in seconds, so page 2 takes
    // twice as long as page 1.
    Routine Load(int id)
    {
        ++loads;
        co_await Seconds { float(id) };
    }
    std::vector<std::string> ShownPages()
    {
        std::vector<std::string> shown;
        // The names are gone through in this order, so the result doesn't tell which page was
        // shown first.
        for (const char* const name : { "page1", "page2", "wait" }) {
            if (tabs.FindPart(name)->IsActive())
                shown.push_back(name);
        }
        return shown;
    }
    // Both kinds of tab view sit on the same object and share its tabs, pages and bar. Each test
    // drives only one of them.
    SceneObject& tabs =
        Make(R"(<object><TabView/><TabViewVer2 currentBar="bar"><tab>tab1</tab><tab>tab2</tab></TabViewVer2>
        <object name="tab1" at="-50 0"><Widget width="100" height="20"/></object>
        <object name="tab2" at="50 0"><Widget width="100" height="20"/></object>
        <object name="bar" at="0 -10"><Widget width="40" height="4"/></object>
        <object name="page1"/><object name="page2"/><object name="wait"/></object>)");
    SceneObject& bar = *tabs.FindPart("bar");
    int loads = 0;
};

TEST_F(TabsTest, PagesLoadBehindAWaitingPage)
{
    TabView& view = *tabs.GetComponent<TabView>();
    view.Init(tabs.Find("wait"), &bar, { 0, -10 });
    view.AddTab(1, tabs.Find("tab1"), tabs.Find("page1"));
    view.AddTab(2, tabs.Find("tab2"), tabs.Find("page2"));
    view.AddTab(2, tabs.Find("tab1"), tabs.Find("page1")); // it has one
    EXPECT_EQ(view.GetTabID(tabs.Find("tab2")), 2);
    EXPECT_EQ(view.GetTabID(&bar), TabView::INVALID_ID);
    std::vector<std::pair<int, int>> changes;
    view.onChanged.Add([&](int from, int to) { changes.emplace_back(from, to); });
    const auto load = [this](int id) { return Load(id); };

    view.ChangeTab(1, load, false);
    // The bar goes to the tab's place plus the offset given to Init: (-50, 0) + (0, -10). With
    // false it is there at once.
    EXPECT_EQ(bar.LocalPosition(), Vector3(-50, -10));
    EXPECT_THAT(ShownPages(), ElementsAre("page1", "wait"));
    Step(0.5f);
    view.ChangeTab(2, load, true); // ends after 2 seconds; the first load ends before
    EXPECT_THAT(ShownPages(), ElementsAre("page2", "wait"));
    Step(1);
    // At 1.5 s the first load is over and the second would run until 2.5 s. The waiting page has
    // gone with the first one.
    EXPECT_THAT(ShownPages(), ElementsAre("page2"));
    Step(2);
    EXPECT_EQ(bar.LocalPosition(), Vector3(50, -10));
    EXPECT_EQ(changes, (std::vector<std::pair<int, int>> { { TabView::INVALID_ID, 1 }, { 1, 2 } }));

    // Choosing the tab that is already open loads nothing, so loads stays at 2. Only
    // ReloadCurrentPage loads the same page again.
    view.ChangeTab(2, load, true);
    EXPECT_EQ(loads, 2);
    view.ReloadCurrentPage(load, false);
    EXPECT_EQ(loads, 3);
    view.ChangeTab(9, load, false);
    EXPECT_THAT(log.Take(), ElementsAre("[Debug] [Game] Invalid tab id: 9"));
    // On an inactive object the change still shows the page but starts no load, so loads stays at
    // 3.
    tabs.SetActive(false);
    view.ChangeTab(1, load, false);
    EXPECT_THAT(ShownPages(), testing::Contains("page1"));
    EXPECT_EQ(loads, 3);
}

TEST_F(TabsTest, EachPageIsLoadedOnceAndTheNewestChangeCounts)
{
    TabViewVer2& view = *tabs.GetComponent<TabViewVer2>();
    // The markup gives the bar no tween, so the view has added one itself, and just one.
    EXPECT_EQ(bar.GetComponents<TweenPosition>().size(), 1u);
    std::vector<std::string> events;
    view.onLoadTabPage = [&](int index, TabViewVer2::PageLoaded onLoaded) -> Routine {
        // The coroutine is a static function because its parameters are copied into its own frame.
        // The captures of a lambda would live only as long as the lambda object.
        struct Loading {
            static Routine Run(
                std::vector<std::string>& events, int index, TabViewVer2::PageLoaded onLoaded, Ref<SceneObject> page)
            {
                events.push_back("load " + std::to_string(index));
                co_await Seconds { 1 };
                onLoaded(page.Get());
            }
        };
        return Loading::Run(events, index, std::move(onLoaded), tabs.Find(index ? "page2" : "page1"));
    };
    view.onChangeTab = [&](int from, int to) -> Routine {
        events.push_back(std::to_string(from) + " to " + std::to_string(to));
        return Load(0);
    };
    log.Take();
    // With two tabs the valid indices are 0 and 1. Both neighbours are refused with a line in the
    // log and no event.
    view.ChangeTab(-1, false);
    view.ChangeTab(2, false);
    EXPECT_THAT(log.Take(),
        ElementsAre("[Debug] [TabView] Given tab index is invalid. id: -1",
            "[Debug] [TabView] Given tab index is invalid. id: 2"));

    view.ChangeTab(0, true); // the first one: the bar is there at once
    // This bar takes over the whole place of the tab, so its Y goes from -10 to 0.
    EXPECT_EQ(bar.LocalPosition(), Vector3(-50, 0));
    Step(0.5f);
    view.RefreshTab(); // while it loads
    view.ChangeTab(1, true); // stops the first
    Step(1.5f);
    EXPECT_EQ(bar.LocalPosition(), Vector3(50, 0));
    // The refresh during loading leaves no trace, and no change to 0 is told because that load was
    // stopped. The change to 1 still counts as coming from 0.
    EXPECT_THAT(events, ElementsAre("load 0", "load 1", "0 to 1"));
    events.clear();
    view.ChangeTab(0, true);
    Step(2);
    view.ChangeTab(1, true);
    Step(0.1f);
    view.RefreshTab();
    // Page 0 is loaded again because its first load never finished. Page 1 is there already, so
    // changing to it tells only the change, and a refresh is told as a change from 1 to 1.
    EXPECT_THAT(events, ElementsAre("load 0", "1 to 0", "0 to 1", "1 to 1"));
}

// --- pictures from the web

TEST_F(WidgetsTest, APictureFromTheWeb)
{
    WebServer server;
    // The picture is 30 x 10 while the widget starts at 5 x 5, so the width tells whether it has
    // arrived.
    server.Answer("/banner.png", { .Body = Texture::Create(30, 10)->EncodePng() });
    server.Answer("/text", { .Body = "no picture" });
    SceneObject& object = Make(R"(<object><Picture width="5" height="5"/><DownloadTexture/></object>)");
    DownloadTexture& download = *object.GetComponent<DownloadTexture>();
    const Picture& picture = *object.GetComponent<Picture>();
    int finished = 0;
    download.onFinished.Add(Callback([&finished] { ++finished; }));
    const auto load = [&](const std::string& url) {
        download.url = url;
        download.StartRoutine(download.Reload());
        Step(0.5f);
    };
    // An address of blanks only is not loaded at all, so not even onFinished comes.
    load("   ");
    EXPECT_EQ(finished, 0);
    load(server.Address("/banner.png"));
    EXPECT_EQ(picture.Width(), 30);
    load(server.Address("/missing.png"));
    EXPECT_EQ(download.error(), "HTTP 404");
    EXPECT_EQ(picture.GetTexture()->Width(), 30); // the old one stays
    // An address that points to a local file has to fail, but it finishes like the others.
    load("file:///etc/hostname");
    EXPECT_FALSE(download.IsSucceeded());
    load(server.Address("/text"));
    // Success means that the answer came, even if its body is no picture.
    EXPECT_TRUE(download.IsSucceeded());
    // The banner, the missing one, the file and the text have finished; the blank address has not
    // been counted.
    EXPECT_EQ(finished, 4);
}

TEST_F(WidgetsTest, ABannerShowsWhatItsPageNames)
{
    WebServer server;
    server.Answer("/picture.png", { .Body = Texture::Create(30, 10)->EncodePng() });
    // The first line is the picture's address, the second the data handed on, and the rest is
    // ignored. The blank and the carriage return at the line ends must be cut off, or the address
    // would not be found.
    server.Answer("/info", { .Body = server.Address("/picture.png") + " \r\nshop:chips\r\nmore" });
    SceneObject& object = Make(R"(<object><Picture width="5" height="5" texture="base/texture/ui/photo_mask"/>
        <WWWBannerHtmlImageLink TargetTexture="." Dimension="200 100" Pivot="TopLeft" BannerInfoPageUrl=")"
        + server.Address("/info") + R"("/></object>)");
    auto& banner = *object.GetComponent<WWWBannerHtmlImageLink>();
    const Picture& picture = *object.GetComponent<Picture>();
    // The picture from the markup is taken away until the one from the web is there.
    EXPECT_FALSE(picture.GetTexture());
    Step(0.5f);
    EXPECT_EQ(banner.UserData(), "shop:chips");
    EXPECT_EQ(picture.GetTexture()->Width(), 30);
    // The Dimension from the markup counts, not the 30 x 10 of the loaded picture.
    EXPECT_EQ(picture.Width(), 200);
    EXPECT_EQ(picture.GetPivot(), Pivot::TopLeft);
    EXPECT_TRUE(object.GetComponent<TouchBox>());
    // The address in the markup has no query, so the banner has added this one.
    EXPECT_EQ(server.Questions()[0].Query, "market=google");

    log.Take();
    // A page needs at least two lines. With one, a warning is logged.
    server.Answer("/info", { .Body = "one line" });
    banner.StartRoutine(banner.DownloadAndApply());
    Step(0.5f);
    EXPECT_THAT(log.Take(), ElementsAre("[Warning] [Ad] Invalid WWWBanner Info"));
    server.Answer("/info", { .Body = server.Address("/missing.png") + "\nshop:gifts" });
    banner.StartRoutine(banner.DownloadAndApply());
    Step(0.5f);
    // The data is taken over even though the picture named beside it can't be loaded.
    EXPECT_EQ(banner.UserData(), "shop:gifts"); // the old picture stays
    EXPECT_EQ(picture.GetTexture()->Width(), 30);
}

// --- small ones

TEST_F(WidgetsTest, AButtonGivesWayUnderTheFinger)
{
    SceneObject& root = MakeRoot();
    SceneObject& button =
        Make(R"(<object><Widget width="100" height="100"/><TouchBox/><DownAnimationButton/></object>)", &root);
    const Vector2 place = finger.PlaceOf(button);
    finger.Press(place);
    Step(0.2f);
    EXPECT_NEAR(button.LocalScale().X, 0.94f, 0.001f);
    finger.Release();
    Step(0.2f);
    EXPECT_NEAR(button.LocalScale().X, 1, 0.001f);
    finger.Press(place);
    Step(0.2f);
    // Hidden under the finger, the button must be at full scale at once, without a frame in
    // between. Otherwise it would still be at 0.94 when shown again.
    button.SetActive(false);
    EXPECT_EQ(button.LocalScale(), Vector3::One());
    finger.Release();
    app.StepFrame();
}

TEST_F(WidgetsTest, ScreensShowAndHideTheirParts)
{
    SceneObject& root = MakeRoot();
    // The delimiter xml is needed because the onClick value ends in a bracket and a quotation
    // mark, which would close a plain raw string.
    SceneObject& page = Make(R"xml(<object><ObjectActivator/><object name="help"/>
        <object name="button"><Widget width="50" height="50"/><TouchBox/><Button onClick="/:ObjectActivator.ActivateToggle(/help)"/></object>
        </object>)xml",
        &root);
    // The part starts out active, so the first tap hides it and the second brings it back.
    finger.Tap(*page.FindPart("button"));
    EXPECT_FALSE(page.FindPart("help")->IsActive());
    finger.Tap(*page.FindPart("button"));
    EXPECT_TRUE(page.FindPart("help")->IsActive());
}

TEST_F(WidgetsTest, TheSystemsFontIsTakenWhereItCanDrawAll)
{
    const char* const file =
        R"(<object><UILabelVariantFont font="Font/Lato-Bold" variantFont="Font/Lato-Black"/></object>)";
    // Makes a new label for each question, so the callback set just before is there when the label
    // is made.
    const auto fontOf = [&] { return Make(file).GetComponent<Label>()->GetFont()->Name(); };
    const std::string own = fontOf();
    UILabelVariantFont::onCheckVariantCallback = [] { return true; };
    EXPECT_NE(fontOf(), own);
    // The callback is static, so it is emptied again and labels made later keep their own font.
    UILabelVariantFont::onCheckVariantCallback = {};
}
} // namespace

TEST_F(WidgetsTest, AListsEdgeIsSeenWhileMoreFollows)
{
    SceneObject& root = Make(R"(<object><UIRoot/>
        <object name="list"><Panel width="100" height="100" clips="true"/><ScrollArea/>
          <object name="lines" at="0 -50"><Widget width="100" height="200"/></object></object>
        <object name="edge"><Panel/><ListEdge/></object></object>)");
    const Panel& edge = *root.FindPart<Panel>("edge");
    ScrollArea& list = *root.FindPart<ScrollArea>("list");
    Step(0.1f);
    EXPECT_EQ(edge.Alpha(), 1);
    // At the end of the list nothing more follows, so its edge has to vanish.
    list.GoTo(0, 1);
    Step(0.1f);
    EXPECT_EQ(edge.Alpha(), 0);
}
