#include <SDL_keycode.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "app/Stage.h"
#include "base/ApplicationManager.h"
#include "client/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/view/Label.h"
#include "engine/view/ScriptedFinger.h"
#include "engine/view/View.h"
#include "engine/web/WebRequest.h"
#include "protocol/MailMessages.h"
#include "standin/game/StandIn.h"
#include "standin/web/WebServer.h"
#include "table/guide/RangeGuide.h"
#include "table/model/HoldemGameManager.h"
#include "tools/publish/Publish.h"
#include "tools/tables/TableWriter.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {
// The whole client, as a player starts it, with servers of its own. A folder keeps what both know for the next start.
class Client {
public:
    explicit Client(const std::string& folder, int width = 1280, int height = 720, bool hasTables = false)
        : _setup(SetUp(folder, _web))
        , _stage(*_setup, width, height, "en", "")
        , Servers({ .File = folder + "/players.db", .Content = hasTables ? "content" : "" })
    {
        const std::map<std::string, std::string> settings { { "LOGIN_SERV_PORT", std::to_string(Servers.LoginPort()) },
            { "SERVER_STATUS_API_URL_REAL", Servers.Web().Address("/status") } };
        PublishContent({ .Packed = "build/content",
            .Folder = folder + "/web",
            .Key = ApplicationManager::globalKey(),
            .Script = WriteTables("content", settings) });
        _web.ServeFolder("/", folder + "/web");
        Advertise("open_cash_shop");
        _web.Answer("/banner.png", { .Body = std::string(AsText(Files::ReadAll("standin/content/banner.png"))) });
        _stage.Running.AddPending(&WebRequest::IsAnyRunning);
        _stage.Play();
    }

    // What a tap on the menu's banner does.
    void Advertise(const std::string& action)
    {
        _web.Answer("/banner", { .Body = _web.Address("/banner.png") + "\n" + action + "\n" });
    }
    void TapBanner() { _finger.Tap(*App::Get().FindObject("/billboard/banner")); }

    bool WaitForMenu()
    {
        const auto isThere = [] { return App::Get().FindObject("/mainmenu") && !App::Get().FindObject("/Loading"); };
        const bool hasCome = _stage.Running.StepUntil(isThere, 60);
        Step(2);
        return hasCome;
    }
    void Step(double seconds)
    {
        _stage.Running.Step(seconds);
        _stage.Window.Draw();
    }
    // A part of the menu, by its path.
    void Tap(const std::string& path)
    {
        _finger.Tap(*App::Get().FindObject("/mainmenu/UI Root/" + path));
        Step(1);
    }
    static bool CanTouch(const std::string& path)
    {
        const SceneObject* const part = App::Get().FindObject("/mainmenu/UI Root/" + path);
        return ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(*part)) == part;
    }
    static const std::string& Text(const std::string& path)
    {
        return App::Get().FindObject("/mainmenu/UI Root/" + path)->GetComponent<Label>()->Text();
    }
    void TapIn(PopupType popup, const std::string& path)
    {
        _finger.Tap(*PopupManager::Instance()->GetOpenedFirstPopup(popup)->Object().Find(path));
        Step(1);
    }
    // Whatever shows this text; none when nothing does.
    static SceneObject* FindText(const std::string& text)
    {
        View::Get().Collect();
        for (const Shown& shown : View::Get().List()) {
            const auto* label = dynamic_cast<const Label*>(shown.What);
            if (label && label->Text() == text)
                return shown.Object;
        }
        return nullptr;
    }
    void TapText(const std::string& text)
    {
        const SceneObject* const shown = FindText(text);
        ASSERT_TRUE(shown) << text << " is nowhere";
        _finger.Tap(ScriptedFinger::PlaceOf(*shown));
        Step(1);
    }
    bool WaitFor(const std::function<bool()>& condition) { return _stage.Running.StepUntil(condition, 120); }
    void PressBack()
    {
        _finger.PressKey(SDLK_AC_BACK);
        Step(1);
    }
    static bool IsOpen(PopupType popup) { return PopupManager::Instance()->IsOpenedPopup(popup, false); }

private:
    static std::unique_ptr<HostSetup> SetUp(const std::string& folder, const WebServer& web)
    {
        auto setup = std::make_unique<HostSetup>();
        setup->Folders.Data = folder + "/data";
        setup->Server = web.Address();
        return setup;
    }

    WebServer _web;
    const std::unique_ptr<HostSetup> _setup;
    Stage _stage;
    ScriptedFinger _finger;

public:
    StandIn Servers;
};

// Everything from the start scene on, drawn off-screen.
class PlayTest : public testing::Test {
protected:
    PlayTest() { Files::CreatePrivateFolder(folder); }
    ~PlayTest() override { Files::DeleteTree(folder); }

    const std::string folder = std::filesystem::temp_directory_path() / ("poker-play-" + std::to_string(getpid()));
};
} // namespace

TEST_F(PlayTest, ANewGuestIsKnownAtTheNextStart)
{
    uint64_t player = 0;
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        player = MyUserData::Instance()->playerUid();
        EXPECT_NE(player, 0u);
        EXPECT_EQ(client.Text("top/profile/name"), MyUserData::Instance()->accountName());

        // The back key asks before it ends the game.
        client.PressBack();
        EXPECT_TRUE(client.IsOpen(PopupType::TopMsgYesNo));
        client.TapIn(PopupType::TopMsgYesNo, "yes");
        EXPECT_TRUE(App::Get().HasQuit());
    }
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
}

TEST_F(PlayTest, EveryButtonLeadsBackToTheMenu)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    for (const char* const button :
        { "top/profile", "top/chip", "top/leaderboard", "top/friend", "top/setting", "tiles/tables", "tiles/sitngo",
            "tiles/free", "tiles/mini", "bottom/play", "bottom/loginWithFacebookButton" }) {
        client.Tap(button);
        if (client.IsOpen(PopupType::None))
            client.PressBack();
        EXPECT_FALSE(client.IsOpen(PopupType::None)) << button;
        EXPECT_TRUE(client.CanTouch("top/setting")) << button;
    }
    EXPECT_TRUE(client.CanTouch("bottom/invitedFacebookButton")) << "the last button has signed the player in";
}

TEST_F(PlayTest, TheMenuAsksTheServer)
{
    Client client(folder);
    client.Advertise("labor");
    ASSERT_TRUE(client.WaitForMenu());
    const auto received = [&client] {
        client.Step(1);
        return client.Servers.TakeReceived();
    };
    received();
    client.Tap("bottom/play");
    EXPECT_THAT(received(), Contains("Request::JoinGame {Players: 9, Speed: 20, BuyinIdx: -1, SeatNumber: -1}"));
    client.PressBack();

    // Who has almost nothing left is helped.
    const auto setBankroll = [&client](int64_t money) {
        client.Servers.ForEachPlayer(
            [money](Player& player) { player.ChangeBankroll(money - int64_t(player.Account.Profile.Bankroll)); });
    };
    setBankroll(400);
    EXPECT_THAT(received(), Not(Contains("Request::TakeAlmostLostFreeChip {}")));
    setBankroll(399);
    EXPECT_THAT(received(), Contains("Request::TakeAlmostLostFreeChip {}"));
    EXPECT_EQ(client.Text("top/chip/bankroll"), "$2,399");

    client.Servers.ForEachPlayer(
        [](Player& player) { player.Send(Notify::MailBoxInfo { .NewInviteFriendMailCount = 1 }); });
    received();
    client.Tap("top/friend");
    EXPECT_THAT(received(), Contains("Request::LoadInviteFriendMail {}"));
    client.TapBanner();
    EXPECT_THAT(received(), Contains(HasSubstr("Request::CouponReward {CouponCode: ")));
}

TEST_F(PlayTest, WithoutATableTheMenuComesBack)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    client.Tap("bottom/play");
    EXPECT_TRUE(client.IsOpen(PopupType::MsgOk));
    client.TapIn(PopupType::MsgOk, "ok");
    client.Tap("top/setting");
    EXPECT_TRUE(client.IsOpen(PopupType::Setting)) << "nothing covers the menu";
    client.PressBack();
    EXPECT_FALSE(client.IsOpen(PopupType::Setting));

    // The answer is lost with the connection, and the game logs in again.
    client.Servers.Game().Silence();
    client.Tap("bottom/play");
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    client.TapIn(PopupType::DailyBonus, "ok"); // for coming back
    client.Tap("top/setting");
    EXPECT_TRUE(client.IsOpen(PopupType::Setting));
}

TEST_F(PlayTest, AnotherLanguageIsSpokenAtOnceAndLater)
{
    const auto playNow = [](Client& client) { return client.Text("bottom/play/face/title"); };
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        EXPECT_EQ(playNow(client), "Play now");
        client.Tap("top/setting");
        client.TapIn(PopupType::Setting, "contents/settings/foreground/localization/list");
        client.TapText("한국어");
        client.TapIn(PopupType::Setting, "frame/close");
        client.Step(5);
        EXPECT_EQ(playNow(client), "바로 플레이");
    }
    Client client(folder, 1024, 768);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(playNow(client), "바로 플레이");
}

TEST_F(PlayTest, AHandIsPlayedToItsEnd)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.Play().StopThinking();
    GamePocketRankTableScript& ranking = *GameScript::contents.gamePocketRankTable;
    UIManager::Instance()->rangeGuide->RequestToSave(HandRangeType::Ring, *ranking.TryGetRankTable(1));
    EXPECT_TRUE(client.WaitFor([&] { return client.IsOpen(PopupType::MsgOk); }));
    client.Step(1);
    client.TapIn(PopupType::MsgOk, "ok"); // it was saved
    client.Tap("bottom/play");
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    const auto table = [&] { return tables->GetTableData(tables->currentTableNumber); };
    ASSERT_TRUE(client.WaitFor([&] { return table() && table()->myPlayer(); }));

    // He says Check or Call until somebody has won.
    const auto canSpeak = [] { return Client::FindText("Check") || Client::FindText("Call"); };
    const auto isOver = [&] { return table()->tableRoundState() >= GameRound::Decision; };
    const auto cards = [&] { return table()->myPlayer()->pocketCards(); };
    ASSERT_TRUE(client.WaitFor([&] { return canSpeak() && cards()[1].size() == 2; }));
    const std::string rank = RangeGuide::TopShare(ranking.GetRankRatio(1, RangeGuide::NameOf(cards())));
    EXPECT_TRUE(client.WaitFor([&] { return Client::FindText(rank); })) << "he means to play all hands";
    while (client.WaitFor([&] { return canSpeak() || isOver(); }) && !isOver())
        client.TapText(Client::FindText("Check") ? "Check" : "Call");
    EXPECT_TRUE(client.WaitFor([&] { return table()->potMoney() == 0; })) << "it is paid out";

    while (!client.IsOpen(PopupType::TopMsgYesNo)) // an offer of chips may lie before the question
        client.PressBack();
    client.TapText("Yes");
    EXPECT_TRUE(client.WaitForMenu());
    EXPECT_FALSE(tables->GetCurrentTableCtrler());
}
