#include "app/LoadBaseResourcesScene.h"

#include "app/Features.h"
#include "base/plugin/NativePluginManager.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "base/text/Util.h"
#include "client/GameClient.h"
#include "client/report/BugReporter.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/SupportLanguageScript.h"
#include "data/user/DeletedLoginData.h"
#include "engine/basics/Numbers.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/sound/SoundManager.h"
#include "engine/time/WallClock.h"
#include "shop/TapjoyManager.h"
#include "ui/screen/Loading.h"

Routine LoadBaseResourcesScene::OnLoad(SceneType, SceneType)
{
    try {
        co_await Start();
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[System] The start failed: {}", error.what());
        SceneManager::Instance()->ChangeScene(SceneType::Patch); // which asks the player
    }
}

Routine LoadBaseResourcesScene::Start()
{
    Loading::Instance()->OnLoadAssetBundleCompleted();
    GameScript::Create();
    if (!GameScript::IsOpen())
        throw std::runtime_error("there is no game data");
    co_await NextFrame(); // so much at once would hold up the picture
    UserData::deletedLoginData->DeleteRemainingUpTo(
        GameScript::globalData->GetInt("LAST_DELETED_LOGIN_REMAINING_COUNT"));
    DeleteOldLogs();
    BugReporter::Instance()->LoadData();
    Option::LoadDefaultData();
    LoadLanguage();
    LoadADNs();
    LoadSounds();
    // Scenes, and the font for letters that the built-in one lacks, are found once their bundles are open.
    for (const char* const bundle : { "base/font", "base/scene" })
        ResourceLoader::Instance()->LoadAll(bundle);
    App::Get().LoadScene("init");
    co_await NextFrame(); // now its objects are there

    co_await StartFeatures();
    Loading::Instance()->OnLoadResourceCompleted();

    GameClient::Instance()->Login();
    BugReporter::Instance()->TryToReport();
}

Routine LoadBaseResourcesScene::OnUnload(SceneType, SceneType nextSceneType)
{
    if (nextSceneType != SceneType::Patch)
        Loading::Instance()->Disappear();
    co_return;
}

// Without a number of days all of them stay: there may be one that the player is yet to send.
void LoadBaseResourcesScene::DeleteOldLogs()
{
    const auto days = ParseNumber<int32_t>(GameScript::globalData->GetData("CLIENT_LOG_SAVE_DAYS").value_or(""));
    if (!days || *days < 0)
        return;
    const LocalDateTime end = WallClock::Now().AddDays(-*days);
    LogWriter::WriteInfoAll("[System] Clear Logs ~ to {}", end.Print("yyyy-MM-dd HH:mm:ss"));
    LogWriter::DeleteLogsAll(end);
}

// The player's choice, or else what the device is set to. That is remembered even when the game doesn't speak it.
void LoadBaseResourcesScene::LoadLanguage()
{
    const auto isSupported = [](const std::string& code) { return GameScript::supportLanguage->IsSupport(code); };
    const std::string otherwise = GameScript::globalData->GetData("DEF_OP_LANGUAGE").value_or("");
    std::string language = Option::GetValue("language").value_or("");
    if (!isSupported(language)) {
        language = ApplicationManager::Instance()->systemLanguage();
        if (language.empty())
            language = otherwise;
        Option::SetValue("language", language);
    }
    LanguageManager::Instance()->Init(isSupported(language) ? language : otherwise);
}

static void InitNetwork(const char* name, const std::function<void()>& init)
{
    try {
        init();
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[ADN] Exception while init with {}. msg: {}", name, error.what());
    }
}

void LoadBaseResourcesScene::LoadADNs()
{
    const auto merchantId = GameScript::globalData->GetData("MERCHANT_ID_CASHTREE");
    if (Util::IsTrimNullOrEmpty(merchantId.value_or("")))
        LogWriter::WriteErrorAll("[ADN] Cashtree's merchant id is null. checkout please.");
    else if (INativePlugin* const host = NativePluginManager::Instance()->plugin.Get())
        InitNetwork("cashtree", [&] { host->TrackADN(NativeADNType::CashTree, *merchantId, false); });
    InitNetwork("tapjoy", [] { TapjoyManager::Instance()->Init(); });
}

static std::optional<float> Volume(const std::string& option)
{
    return ParseNumber<float>(Option::GetValue(option).value_or(""));
}

static void PlayMusic(const Asset<AssetObject>& asset)
{
    if (const auto music = AssetCast<SoundClip>(asset))
        SoundManager::Get().PlayMusic(music);
}

void LoadBaseResourcesScene::LoadSounds()
{
    ResourceLoader* const loader = ResourceLoader::Instance();
    if (const auto file = loader->Load<ObjectTemplate>("base/object/system", "soundmanager"))
        file->Instantiate();
    if (const auto volume = Volume("sound"))
        SoundManager::Get().SetEffectVolume(*volume);
    if (const auto volume = Volume("music"))
        SoundManager::Get().SetMusicVolume(*volume);
    // Minutes of music take a while to read, and the login need not wait for them.
    loader->StartRoutine(loader->LoadAsync("base/sound/bgm", "main_bgm", {}, &PlayMusic));
}
