#include <regex>

#include "app/Features.h"
#include "app/Scenes.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "client/report/BugReporter.h"
#include "data/UserData.h"
#include "data/texts/LanguageManager.h"
#include "data/user/LastLoginData.h"
#include "engine/ads/ScriptedAdSdk.h"
#include "engine/basics/Random.h"
#include "engine/files/Files.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "engine/view/TextLog.h"
#include "social/MailBoxManager.h"
#include "standin/game/StandIn.h"
#include "tests/GameTest.h"
#include "tools/publish/Publish.h"
#include "tools/tables/TableWriter.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
struct MainMenu : IScene { };

// The whole client, from its first scene on, with all its servers; behind the login waits an empty menu.
class WholeLoginTest : public GameTest {
protected:
    WholeLoginTest()
    {
        RegisterScenes();
        SceneFactory::Register<MainMenu>(SceneType::MainMenu);
        PublishContent({ .Packed = "build/content",
            .Folder = content,
            .Key = ApplicationManager::globalKey(),
            .Script = WriteTables("content",
                { { "LOGIN_SERV_PORT", std::to_string(servers.LoginPort()) },
                    { "SERVER_STATUS_API_URL_REAL", servers.Web().Address("/status") } }) });
        servers.Web().ServeFolder("/", content);
        setup.Server = servers.Web().Address();
        host.SetNetwork("wifi");
    }
    ~WholeLoginTest() override { Files::DeleteTree(content); }

    bool Start()
    {
        app.LoadScene("start");
        App::PostToMain([] {
            ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
            JoinFeatures();
            ApplicationManager::Instance()->Run();
        });
        return app.StepUntil([this] { return !app.HasQuit() && (IsInMenu() || IsAsked()); });
    }
    static bool IsInMenu() { return SceneManager::Instance()->CurrScene() == SceneType::MainMenu && IsLoggedIn(); }
    static bool IsLoggedIn()
    {
        const GameClient& client = *GameClient::Instance();
        return GameClient::Instance()->gameLogin()->state() == GameLogin::State::Succeeded
            && client.gameNetworkManager()->IsConnected();
    }
    static bool IsAsked() { return PopupManager::Instance()->IsOpenedPopupAllTargets(PopupType::MsgOk, false); }
    void TapOk()
    {
        Step(0.5f);
        const Ref<IPopup> message = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::MsgOk);
        finger.Tap(*message->FindPart("ok"));
    }

    const std::string content = setup.Folders.Data + "-server";
    ScriptedSocialSdk social { setup };
    ScriptedAdSdk ads { setup };
    StandIn servers;
};

TEST_F(WholeLoginTest, NewPlayerArrivesInTheMenu)
{
    ASSERT_TRUE(Start());
    ASSERT_TRUE(IsInMenu());
    const MyUserData& me = *MyUserData::Instance();
    EXPECT_TRUE(me.IsValid());
    EXPECT_EQ(me.loginUserType(), LoginUserType::Guest);
    EXPECT_EQ(UserData::lastLogin->GetData("Guest")->UniqueId, std::to_string(me.playerUid()));
    EXPECT_EQ(ads.UserId, "a" + std::to_string(me.playerUid()));
    EXPECT_EQ(LanguageManager::Instance()->langCode(), "en");
    Step(1); // the loading screen goes
    EXPECT_EQ(me.bankroll(), Money(30'000)); // with the daily chips
    EXPECT_FALSE(app.FindObject("/Loading"));
}

TEST_F(WholeLoginTest, AnAdvertNetworkThatFailsKeepsNobodyOut)
{
    host.Replace("trackADN", [](const auto&) { throw std::runtime_error("not today"); });
    ASSERT_TRUE(Start());
    EXPECT_TRUE(IsInMenu());
    EXPECT_THAT(log.Take(), Contains(HasSubstr("[ADN] Exception while init with cashtree. msg: not today")));
}

TEST_F(WholeLoginTest, FailedLoginIsToldAboveTheLoadingScreen)
{
    servers.GoAway();
    ASSERT_TRUE(Start());
    EXPECT_TRUE(IsAsked());
    servers.ComeBack();
    TapOk();
    EXPECT_TRUE(app.StepUntil(&IsInMenu));
}

TEST_F(WholeLoginTest, AnOldVersionGetsNoFurtherThanTheStore)
{
    const auto notice = [] { return PopupManager::Instance()->GetOpenedFirstPopup(PopupType::AppUpdate); };
    servers.Login().Refuse(ResultCode::InvalidVersion);
    Start();
    ASSERT_FALSE(app.HasQuit());
    ASSERT_TRUE(notice());
    finger.Tap(*notice()->Object().FindPart("ok"));
    Step(1);
    EXPECT_THAT(desktop.OpenedPages(), testing::SizeIs(1));
    ASSERT_TRUE(notice()) << "when the player comes back";
    notice()->Close();
    Step(1);
    EXPECT_TRUE(app.HasQuit());
}

TEST_F(WholeLoginTest, QuestionAboutACrashSurvivesTheLogin)
{
    UserData::Create();
    BugReporter::SetCrashed(true);
    UserData::Release();
    ASSERT_TRUE(Start());
    Step(1);
    EXPECT_TRUE(UIManager::Instance()->IsOpenedPopupCommon(PopupType::BugReport, false));
}

TEST_F(WholeLoginTest, DevelopersReadTheLogOnTheScreen)
{
    setup.IsForDeveloper = true;
    ASSERT_TRUE(Start());
    Step(1);
    finger.Tap(*UIManager::Instance()->commonLayer()->FindPart("developer_buttons/log"));
    Step(1);
    const IPopup* const console = PopupManager::Instance()->GetOpenedFirstPopup(PopupType::DebugConsole);
    ASSERT_TRUE(console);
    const TextLog& lines = *console->Object().FindPart<TextLog>("textArea");
    std::string log;
    for (int i = 0; i < lines.Count(); ++i)
        log += lines.TextAt(i) + "\n";
    EXPECT_THAT(log, HasSubstr("[Debug] [Network] Approve session=Game:"));
}

TEST_F(WholeLoginTest, ReloadPassesThroughToANewMenuAndLogin)
{
    ASSERT_TRUE(Start());
    Step(1);
    std::vector<SceneType> scenes;
    SceneManager::Instance()->onBeginScene.Add([&](SceneType scene, SceneType) { scenes.push_back(scene); });
    int logins = 0;
    GameClient::Instance()->gameLogin()->onLogin.Add([&] { ++logins; });
    UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { "left open" });
    SceneManager::Instance()->ChangeScene(SceneType::Reload);
    Step(1);
    EXPECT_THAT(scenes, ElementsAre(SceneType::Reload, SceneType::MainMenu));
    EXPECT_EQ(logins, 1);
    EXPECT_FALSE(IsAsked());
}

struct TroubleTest : WholeLoginTest, testing::WithParamInterface<uint32_t> { };

// An hour in all; the runs go side by side.
INSTANTIATE_TEST_SUITE_P(, TroubleTest, testing::Values(7, 8, 9));

TEST_P(TroubleTest, TwentyMinutesEndLoggedIn)
{
    LogWriter::CanLogDebug(true);
    host.Script.PushToken = "push-token-of-this-device";
    ASSERT_TRUE(Start());
    // From now on there are two in reserve: one opens while the other closes.
    UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { "first" });
    TapOk();
    UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { "second" });
    TapOk();
    TapRequests::Instance(); // is made by the first tap
    Step(5);
    const App::Counts before = app.CountLiving();
    const uint64_t player = MyUserData::Instance()->playerUid();
    const auto countPlayers = [this] {
        int count = 0;
        servers.ForEachPlayer([&](Player&) { ++count; });
        return count;
    };

    Random random(GetParam());
    const std::vector<std::function<void()>> troubles {
        [&] { Pause(float(random.Range(1, 90))); },
        [&] { host.SetNetwork("mobile"); },
        [&] { host.SetNetwork("none"); },
        [&] { host.SetNetwork("wifi"); },
        [&] { servers.ForEachPlayer([](Player& one) { one.Disconnect(); }); },
        [&] { servers.GoAway(); },
        [&] { servers.ComeBack(); },
        [&] { servers.Page("/status").Silence(); },
        [&] { servers.LoginHandshake().Delay(random.Range(1, 12)); },
        [&] { servers.Login().Cut(); },
        [&] { servers.Login().Delay(random.Range(1, 12)); },
        [&] { servers.GameHandshake().Cut(); },
        [&] { servers.Game().Delay(random.Range(1, 20)); },
        [&] { servers.Game().Silence(); },
        [&] { GameClient::Instance()->gameLogin()->LinkAccount(LoginUserType::Facebook); },
    };
    std::vector<std::string> lines;
    const double end = Clock::RealTime() + 1200;
    while (Clock::RealTime() < end) {
        troubles[size_t(random.Range(0, int(troubles.size())))]();
        Step(float(random.Range(1, 200)) / 10);
        ASSERT_LE(countPlayers(), 1);
        if (IsAsked())
            TapOk();
        for (std::string& line : log.Take())
            lines.push_back(std::move(line));
    }
    servers.ComeBack();
    host.SetNetwork("wifi");
    for (int i = 0; i < 20 && !IsInMenu(); ++i) {
        Step(20);
        if (IsAsked())
            TapOk();
    }
    Step(30);
    for (std::string& line : log.Take())
        lines.push_back(std::move(line));

    ASSERT_TRUE(IsInMenu());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
    EXPECT_FALSE(UIManager::Instance()->reloginObj()->IsActive());
    EXPECT_EQ(PopupManager::Instance()->GetOpenedCountAllTargets(PopupType::None, true), 0);
    EXPECT_EQ(countPlayers(), 1);
    const App::Counts after = app.CountLiving();
    EXPECT_EQ(after.Objects, before.Objects);
    EXPECT_EQ(after.Components, before.Components);
    EXPECT_LE(after.Routines, before.Routines); // a bonus that is ready counts down no more

    const std::regex key("(?=[a-z0-9+/]*[A-Z])[A-Za-z0-9+/]{32}"); // as the servers make them; digests have no capitals
    for (const std::string& line : lines) {
        EXPECT_EQ(line.find("push-token"), line.npos) << line;
        EXPECT_EQ(line.find("test token"), line.npos) << line;
        EXPECT_FALSE(std::regex_search(line, key)) << line;
    }
    EXPECT_GT(lines.size(), 300u);
}
} // namespace
