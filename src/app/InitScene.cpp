/*
 * Shows the logo while the user's stored data is opened and the patch's early work begins. OnInit
 * finds the logo, which may be missing; OnLoad does the work, waits out the logo's time and hands
 * over to the patch scene. That happens even when the user data can't be opened.
 */
#include "app/InitScene.h"

#include "app/PatchScene.h"
#include "app/VersionLabel.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/facebook/FacebookManager.h"
#include "client/report/BugReporter.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "engine/time/WallClock.h"
#include "ui/screen/Loading.h"
#include "ui/screen/Logo.h"

static constexpr double kLogoSeconds = 0.5; // at least

Routine InitScene::OnInit()
{
    logo = App::Get().FindObject("/Logo");
    if (logo)
        logo->FindPart("UI Root")->SetActive(true);
    co_return;
}

// The date stays that of the first start.
static void NoteInstallDate()
{
    std::optional<std::string> date = Option::GetValue("install_date");
    if (!date) {
        date = WallClock::Now().Print("yyyy-MM-dd HH:mm:ss");
        Option::SetValue("install_date", *date);
    }
    LogWriter::WriteInfoAll("[System] Install date: {}", *date);
}

Routine InitScene::OnLoad(SceneType, SceneType)
{
    co_await NextFrame(); // the logo has filled one
    FacebookManager::Instance()->Init();
    try {
        UserData::Create();
    } catch (const std::exception& error) {
        // The game can be played without what it would remember.
        LogWriter::WriteErrorAll("[UserData] {}", error.what());
    }
    BugReporter::TellHowLastRunEnded();
    PatchScene::BeginAhead();
    NoteInstallDate();
    Loading::Instance()->Reset();
    ShowVersion(ApplicationManager::Instance()->initBundleVersion);
    if (logo) {
        // The time already spent counts: 0.3 seconds after the scene's load 0.2 are left to wait,
        // and after 0.5 or more there is no wait.
        const double left = kLogoSeconds - App::Get().SecondsSinceSceneLoad();
        if (left > 0)
            co_await Seconds { float(left) };
        logo->GetComponent<Logo>()->DisappearLogo();
    }
    // PatchScene takes Init as the previous scene for a first attempt and loads without asking the
    // player.
    SceneManager::Instance()->ChangeScene(SceneType::Patch);
}
