#pragma once
#include "base/scene/ApplicationManager.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/device/DeepLinkFlusher.h"
#include "client/facebook/FacebookManager.h"
#include "client/login/GameLogin.h"
#include "data/UserData.h"
#include "data/texts/LanguageManager.h"
#include "data/user/LastLoginData.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "engine/view/Label.h"
#include "standin/game/StandIn.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

// A client in its main menu, which is about to log in to servers of its own.
class LoginTest : public PopupTest {
protected:
    LoginTest()
    {
        // Members are initialised before this body runs, so the servers can already tell their
        // port and web address here. Numbers are written as text because Settings stores text.
        const std::pair<const char*, std::string> kSettings[] = { { "CLIENT_SEND_BUF_SIZE", "65536" },
            { "CLIENT_RECV_BUF_SIZE", "65536" }, { "CLIENT_MAX_COMMAND_QUEUE_COUNT", "64" },
            { "LOGIN_SERV_IP", "127.0.0.1" }, { "LOGIN_SERV_PORT", std::to_string(servers.LoginPort()) },
            { "SERVER_CONN_RECONN_DELAY", "1" }, { "SERVER_CONN_MAX_TRY_CNT", "3" },
            { "SERVER_CONN_TIMEOUT_PER_TRYING", "5" }, { "SERVER_CONN_LOGIN_WAIT_TIMEOUT", "15" },
            { "SERVER_CONN_SERVER_INFO_WAIT_TIMEOUT", "10" }, { "PAUSE_WAIT_TIMEOUT", "30" },
            { "FACEBOOK_LOGIN_TIMEOUT", "60" }, { "SERVER_STATUS_API_URL_REAL", servers.Web().Address("/status") },
            { "APP_DOWNLOAD_URL_API", "https://example.com/app" } };
        for (const auto& [code, value] : kSettings)
            settings.Set(code, value);
        LanguageManager::Instance()->Init("en");
        UserData::Create();
        FacebookManager::Instance()->Init();
        SceneFactory::Register<IScene>(SceneType::MainMenu);
        SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
        ApplicationManager::Instance()->Object().AddComponent<DeepLinkFlusher>();
        login->onLogin.Add([this] { ++logins; });
        GameClient::Instance()->Init();
        Step(0.1f);
        // Drops what the start wrote to the log, so that a test finds its own lines there.
        log.Take();
    }

    void LogIn()
    {
        GameClient::Instance()->Login();
        // Login merely begins the exchange; this half second lets it finish. Success is not
        // checked here, so a test that depends on it asks IsLoggedIn.
        Step(0.5f);
    }
    bool IsLoggedIn() const
    {
        return login->state() == GameLogin::State::Succeeded
            && GameClient::Instance()->gameNetworkManager()->IsConnected();
    }
    // The text of the one box that is open; empty without one.
    std::string Question() const
    {
        // With more than one box open, the expectation below fails, but the text of the topmost is
        // still returned.
        const IPopup* const box = manager->GetTopPopup(true);
        EXPECT_LE(manager->GetOpenedCountAllTargets(PopupType::None, true), 1);
        return box ? box->Object().FindPart<Label>("msg")->Text() : "";
    }
    void TapOk()
    {
        // A box has to be open, as the result is used without a check. The step after the tap
        // gives the box time to close and the next one time to appear.
        const Ref<IPopup> box = manager->GetTopPopup(true);
        finger.Tap(*box->FindPart("ok"));
        Step(0.5f);
    }
    static std::string SavedKey(const char* kind)
    {
        const auto saved = UserData::lastLogin->GetData(kind);
        return saved ? saved->AccessKey : "";
    }
    std::vector<std::string> Received(const char* what)
    {
        std::vector<std::string> found;
        // Takes everything out of the servers, so messages that don't begin with the given text
        // are dropped too, and a second call reports just what has arrived since.
        for (const std::string& message : servers.TakeReceived()) {
            if (message.starts_with(what))
                found.push_back(message);
        }
        return found;
    }

    Settings settings { setup.Folders.Data };
    ScriptedSocialSdk social { setup };
    StandIn servers;
    GameLogin* const login = GameClient::Instance()->gameLogin();
    int logins = 0;
};
