#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

#include "app/Stage.h"
#include "base/ApplicationManager.h"
#include "base/SceneManager.h"
#include "client/MyUserData.h"
#include "data/Option.h"
#include "engine/core/BundleRequest.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "engine/view/ScriptedFinger.h"
#include "engine/web/WebRequest.h"
#include "standin/game/StandIn.h"
#include "standin/web/WebServer.h"
#include "tests/LogLines.h"
#include "tools/publish/Publish.h"
#include "tools/tables/TableWriter.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"

using testing::Contains;
using testing::HasSubstr;

namespace {
// The whole client, as a player starts it, with servers of its own. A folder keeps what both know for the next start.
class Client {
public:
    explicit Client(const std::string& folder, int width = 1280, int height = 720)
        : _setup(SetUp(folder, _web))
        , _stage(*_setup, width, height, "en", "")
        , Servers({ .File = folder + "/players.db" })
    {
        const std::map<std::string, std::string> settings { { "LOGIN_SERV_PORT", std::to_string(Servers.LoginPort()) },
            { "SERVER_STATUS_API_URL_REAL", Servers.Web().Address("/status") } };
        PublishContent({ .Packed = "build/content",
            .Folder = folder + "/web",
            .Key = ApplicationManager::globalKey(),
            .Script = WriteTables("content", settings) });
        _web.ServeFolder("/", folder + "/web");
        _web.Answer("/banner", { .Body = _web.Address("/banner.png") + "\nopen_cash_shop\n" });
        _web.Answer("/banner.png", { .Body = std::string(AsText(Files::ReadAll("standin/content/banner.png"))) });
        _stage.Running.AddPending(&WebRequest::IsAnyRunning);
        _stage.Running.AddPending(&BundleRequest::IsAnyRunning);
        _stage.Play();
    }

    bool WaitForMenu()
    {
        const auto isThere = [] { return App::Get().FindObject("/mainmenu") && !App::Get().FindObject("/Loading"); };
        const bool hasCome = _stage.Running.StepUntil(isThere, 60);
        Step(2);
        return hasCome;
    }
    void Step(double seconds) { _stage.Running.Step(seconds); }
    void Tap(const std::string& path)
    {
        _finger.Tap(*App::Get().FindObject(path));
        Step(1);
    }
    void Save(const std::string& name)
    {
        const std::string png = _stage.Window.CapturePng();
        std::ofstream("build/pictures/" + name + ".png", std::ios::binary).write(png.data(), std::streamsize(png.size()));
    }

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

class PlayTest : public testing::Test {
protected:
    PlayTest() { Files::CreatePrivateFolder(folder); }
    ~PlayTest() override { Files::DeleteTree(folder); }

    const std::string folder = std::filesystem::temp_directory_path() / ("poker-play-" + std::to_string(getpid()));
};
} // namespace

TEST_F(PlayTest, FromTheFirstStartToTheMenuAndBack)
{
    LogLines log;
    uint64_t player = 0;
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu()) << testing::PrintToString(log.Take());
        player = MyUserData::Instance()->playerUid();
        client.Save("play-menu");
    }
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
}
