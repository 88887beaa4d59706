/*
 * Drives the main menu in a running app and checks the texts it shows and what a tap, a banner or
 * a version check opens. The fixture puts its own asset repository in the loader, which serves a
 * stub for the pop-ups of other features. The stub writes its type and data to static fields and
 * closes itself, so a test clears the type, acts, steps the app and then reads the fields. Pop-ups
 * that the repository doesn't replace are the real ones and are checked through the pop-up
 * manager. Screen size and login data are set before the scene is entered.
 */
#include <set>

#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/core/Bundle.h"
#include "engine/core/ComponentType.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "lobby/MainMenuEventHandler.h"
#include "lobby/MainMenuScene.h"
#include "protocol/ProfileMessages.h"
#include "social/MailBoxManager.h"
#include "standin/web/WebServer.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/popup/data/ToastPopupData.h"
#include "ui/widget/WWWBannerHtmlImageLink.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
// Notes with what it was opened, in the place of pop-ups that need more than the menu.
class NotedPopup : public IPopup {
public:
    void OnOpen(const AnyValue& data, const AnyValue&) override
    {
        Opened = popupType();
        With = data;
        // Closed at once, so that the taps of one test don't pile up pop-ups over the menu.
        Close();
    }

    // Static, so that both can be read after the instance has closed. They keep their values until
    // the next opening, so a test resets Opened before it acts.
    static inline PopupType Opened;
    static inline AnyValue With;
};

// Has them for the pop-ups of other features.
struct NotedPopups : Component, IAssetRepository {
    // The listed pop-ups are matched by name alone, whatever the folder. Everything else comes
    // from the app's own assets, so a message, a toast or the settings open for real.
    static Asset<AssetObject> Find(const std::string& folder, const std::string& name, AssetKind kind)
    {
        static const std::set<std::string> kOthers { "popup_shop", "popup_profile", "popup_leader_board",
            "popup_holdemtable", "popup_jointournament", "popup_friend" };
        // The markup names NotedPopup, which is why the fixture adds that type to the component
        // types first.
        return kOthers.contains(name) ? ObjectTemplate::Read("<object><NotedPopup/></object>", name)
                                      : App::Get().Assets.Find(folder + "/" + name, kind);
    }
    Asset<AssetObject> Load(const std::string& folder, const std::string& name, AssetKind kind) override
    {
        return Find(folder, name, kind);
    }
    std::vector<Asset<AssetObject>> LoadAll(const std::string&, AssetKind) override { return {}; }
    // Finishes without suspending: the callback has the asset before the routine returns, and no
    // progress is reported. The strings are taken by value, because a coroutine keeps copies of
    // its parameters but not what a reference points to.
    Routine LoadAsync(
        std::string folder, std::string name, AssetKind kind, AssetProgress, AssetLoaded onLoaded) override
    {
        onLoaded(Find(folder, name, kind));
        co_return;
    }
};

class MainMenuTest : public PopupTest {
protected:
    // Everything the scene relies on is in place before Enter() changes to it: the repository, the
    // language, the scene's registration and a player.
    MainMenuTest()
    {
        app.ComponentTypes.Add<NotedPopup>();
        ResourceLoader& loader = *ResourceLoader::Instance();
        loader.ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
        loader.bundles = &loader.Object().AddComponent<NotedPopups>();
        LanguageManager::Instance()->Init("en");
        SceneFactory::Register<MainMenuScene>(SceneType::MainMenu);
        // The numbers are picked for the display: 1234567 needs its thousands separated, and 150
        // of the 600 for level 7 is exactly a quarter of the bar.
        Login(1234567, 7, 150);
    }

    void Login(uint64_t bankroll, int level, uint64_t exp)
    {
        Response::LoginHoldemGame data;
        data.PlayerUid = 42;
        data.AccountName = "Juniper";
        data.Bankroll = bankroll;
        data.Level = uint16_t(level);
        data.Exp = exp;
        MyUserData::Instance()->UpdateLoginData(data);
    }
    // Steps on after the change, so that the scene is up before a test looks for its parts.
    void Enter()
    {
        SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
        Step(2);
    }
    // The path has to exist, since the result is dereferenced unchecked. Inactive parts are found
    // too, as the hidden friend/pic shows.
    static SceneObject& Part(const std::string& path) { return *App::Get().FindObject("/mainmenu/UI Root/" + path); }
    static const std::string& Text(const std::string& path) { return Part(path).GetComponent<Label>()->Text(); }
};
} // namespace

class MainMenuOnScreenTest : public MainMenuTest, public testing::WithParamInterface<std::pair<int, int>> { };
// The three sizes are 16:9, 4:3 and nearly square, so that the layout is tried from wide to
// narrow.
INSTANTIATE_TEST_SUITE_P(, MainMenuOnScreenTest,
    testing::Values(std::pair(1280, 720), std::pair(1024, 768), std::pair(1092, 984))); // the last is an unfolded phone

TEST_P(MainMenuOnScreenTest, ShowsThePlayer)
{
    // Set before the scene is entered, so that the menu is built for this size and not adapted to
    // it later.
    ScreenInfo::SetSize(GetParam().first, GetParam().second);
    Step(0.1f);
    Enter();
    EXPECT_EQ(Text("top/profile/name"), "Juniper");
    EXPECT_EQ(Text("top/profile/level"), "Level 7");
    EXPECT_EQ(Text("top/profile/exp"), "150/600");
    EXPECT_EQ(Text("top/chip/bankroll"), "$1,234,567");
    EXPECT_FALSE(Part("top/friend/pic").IsActive());

    // A quarter of the way is done: the mask covers the rest.
    const Sprite& mask = *Part("top/profile/slider/background/mask").GetComponent<Sprite>();
    const int whole = Part("top/profile/slider/background").GetComponent<Sprite>()->Width();
    EXPECT_EQ(mask.Width(), whole - whole / 4);

    // The bar is expected to show an eighth afterwards, which fits 95 of 760 on level 8.
    MyUserData::Instance()->UpdateLevelExp(150, 7, 95, 8);
    // The count comes out as 5, which is 2 + 0 + 3: the 9 isn't part of it. The fields are written
    // directly, so the update has to be called by hand.
    MailBoxManager::Instance()->_mailBoxInfo = { 2, 9, 0, 3 };
    MailBoxManager::Instance()->onUpdateMailBoxInfo();
    Step(0.1f);
    EXPECT_EQ(Text("top/profile/level"), "Level 8");
    EXPECT_EQ(mask.Width(), whole - whole / 8) << "drops at once";
    EXPECT_EQ(Text("top/friend/pic/count"), "5");
}

TEST_P(MainMenuOnScreenTest, EveryButtonOpensSomething)
{
    ScreenInfo::SetSize(GetParam().first, GetParam().second);
    Step(0.1f);
    Enter();
    // Clearing the type first keeps the pop-up of an earlier tap from counting for this one. With
    // isn't cleared, so it says something only once the type has matched.
    const auto tap = [this](const char* path) {
        NotedPopup::Opened = PopupType::None;
        finger.Tap(Part(path));
        Step(0.5f);
        return NotedPopup::Opened;
    };
    EXPECT_EQ(tap("tiles/tables"), PopupType::HoldemTable);
    EXPECT_EQ(tap("tiles/sitngo"), PopupType::JoinTournament);
    EXPECT_EQ(tap("top/leaderboard"), PopupType::LeaderBoard);
    EXPECT_EQ(tap("top/friend"), PopupType::Friend);
    for (const char* const path : { "tiles/free", "top/chip" }) {
        EXPECT_EQ(tap(path), PopupType::Shop);
        EXPECT_EQ(NotedPopup::With.Get<ShopPopupData>()->initGroup, ShopGroup::FreeChips);
    }
    EXPECT_EQ(tap("top/profile"), PopupType::Profile);
    const ProfilePopupData& profile = *NotedPopup::With.Get<ProfilePopupData>();
    EXPECT_EQ(profile.playerName, "Juniper");
    EXPECT_EQ(profile.fromPlayerUid, 42u);
    EXPECT_EQ(profile.fromScene, SceneType::MainMenu);

    // Neither of these is replaced by the stub, so the manager is asked instead. They stay open,
    // unlike the stub, and have to be closed before the next button can be tapped.
    for (const auto& [path, popup] :
        { std::pair("tiles/mini", PopupType::MsgOk), { "top/setting", PopupType::Setting } }) {
        tap(path);
        EXPECT_TRUE(manager->IsOpenedPopup(popup, false)) << path;
        manager->CloseAllPopups(PopupType::None, true, true);
        Step(0.5f);
    }

    SceneObject& banner = *App::Get().FindObject("/billboard/banner");
    const float size = banner.LocalScale().X;
    finger.Tap(banner);
    Step(0.5f);
    EXPECT_FLOAT_EQ(banner.LocalScale().X, size) << "as before it was pressed";
}

TEST_F(MainMenuTest, AScreenThatUnfoldsAndFoldsAtOnceHasOneMenu)
{
    Enter();
    // Only one frame passes between the changes, so each one arrives while the menu may still be
    // busy with the one before.
    for (const int width : { 900, 1280, 900 }) {
        ScreenInfo::SetSize(width, 720);
        Step(float(App::kFrame));
    }
    Step(0.5f);
    EXPECT_EQ(Text("top/profile/name"), "Juniper");
    EXPECT_FALSE(App::Get().FindObject("/old"));
    MyUserData::Instance()->UpdateBankroll(77);
    // Read without a step in between: the label has to follow the update within the call.
    EXPECT_EQ(Text("top/chip/bankroll"), "$77");
    MyUserData::Instance()->UpdateBankroll(1'234'567'890'123); // too long to be written out
    EXPECT_EQ(Text("top/chip/bankroll"), "$1.2T");
}

TEST_F(MainMenuTest, ABannerDoesWhatItsPageSays)
{
    using Group = ShopGroup;
    using Page = ProfilePage;
    // Serves a page with an image address on its first line and the action on its second, lets a
    // banner read it and hands that banner to the handler. The server has to outlive the steps, as
    // the page is fetched during them.
    const auto follow = [this](const std::string& action) {
        WebServer server;
        server.Answer("/banner", { .Body = server.Address("/none.png") + "\r\n" + action + "\r\n" });
        SceneObject& banner = Make("<object><WWWBannerHtmlImageLink BannerInfoPageUrl=\"" + server.Address("/banner")
            + "\"/><MainMenuEventHandler/></object>");
        Step(0.1f);
        NotedPopup::Opened = PopupType::None;
        banner.GetComponent<MainMenuEventHandler>()->OnBanner(&banner);
        Step(0.5f);
        return NotedPopup::Opened;
    };
    // Group::Table stands for "no shop was opened" and works because no expectation below asks for
    // it. Page::Property has the same role in pageOf.
    const auto shopOf = [&](const char* action) {
        return follow(action) == PopupType::Shop ? NotedPopup::With.Get<ShopPopupData>()->initGroup : Group::Table;
    };
    const auto pageOf = [&](const char* action) {
        return follow(action) == PopupType::Profile ? NotedPopup::With.Get<ProfilePopupData>()->initGroup
                                                    : Page::Property;
    };
    // The capitals are deliberate: an action is recognised whatever its case.
    EXPECT_EQ(shopOf("OPEN_CASH_SHOP"), Group::Cash);
    EXPECT_EQ(shopOf("open_property_shop"), Group::Property);
    EXPECT_EQ(shopOf("open_freechip_shop"), Group::FreeChips);
    EXPECT_EQ(follow("open_leaderboard"), PopupType::LeaderBoard);
    EXPECT_EQ(pageOf("open_profile_achievement"), Page::Achievement);
    EXPECT_EQ(pageOf("open_profile_range"), Page::RangeGuide);
    EXPECT_EQ(pageOf("open_profile_profile"), Page::Profile);

    // Only an address goes to the browser, never a text with one in it.
    for (const char* const action : { "https://example.com/news?a=1", "--new-window http://example.com", "dance", "" })
        EXPECT_EQ(follow(action), PopupType::None) << action;
    // The list covers all banners followed above, so exactly one of them reached the browser, with
    // its query intact.
    EXPECT_THAT(desktop.OpenedPages(), ElementsAre("https://example.com/news?a=1"));
}

TEST_P(MainMenuOnScreenTest, ANoticeLeavesTheChipsInSight)
{
    ScreenInfo::SetSize(GetParam().first, GetParam().second);
    Enter();
    // The height of one corner on the screen. Each object goes through the camera of its own
    // layer, since world positions under different cameras can't be compared.
    const auto edge = [](const SceneObject& object, int corner) -> float {
        return Camera::ForLayer(object.Layer())->ToScreen(Rect::Of(object)->WorldCorners()[size_t(corner)]).Y;
    };
    const Ref<IPopup> notice = Open(ToastPopupData { "Bonus", "5,000 chips", 9 });
    EXPECT_LT(edge(*notice->FindPart("plate"), 1), edge(Part("top/chip"), 0));
    // The first notice is given time to go, so that the next one is placed on its own.
    notice->Close();
    Step(1);
    // Over a pop-up it keeps to the edge.
    Open(PopupType::MsgOk);
    EXPECT_GT(edge(*Open(ToastPopupData { "", "Saved", 9 })->FindPart("plate"), 1), edge(Part("top/chip"), 0));
}

TEST_F(MainMenuTest, ANewerAppIsAnnounced)
{
    WebServer store;
    setup.Server = store.Address();
    ApplicationManager::Instance()->gameVersion = "1.1.0";
    Enter();
    MainMenuScene& scene = *SceneManager::Instance()->Object().GetComponent<MainMenuScene>();
    // The page holds the version between the marker and the next "<". The result is read after
    // half a second, and the six seconds that follow let the announcement disappear, or it would
    // still count for the next version.
    const auto isAnnounced = [&](const std::string& newest) {
        store.Answer("/store/apps/details", { .Body = std::string("softwareVersion\">") + newest + "<" });
        scene.CheckNewestVersion();
        Step(0.5f);
        const bool isOpen = manager->IsOpenedPopup(PopupType::DealerGuide, false);
        Step(6);
        return isOpen;
    };
    EXPECT_TRUE(isAnnounced("1.1.1"));
    EXPECT_TRUE(isAnnounced("2.0.0"));
    // In order: the same version, a smaller middle part despite the 9 after it, a smaller first
    // part, a part that is no number, two parts instead of three, and nothing at all.
    for (const char* const newest : { "1.1.0", "1.0.9", "0.9.9", "1.x.3", "1.2", "" })
        EXPECT_FALSE(isAnnounced(newest)) << newest;
    EXPECT_THAT(log.Take(), Contains(HasSubstr("invalid version length. Newest version=1.2 Stored version=1.1.0")));
}
