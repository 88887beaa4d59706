/*
 * Wires the game together from one table, kFeatures, that is walked three times: RegisterFeatures
 * names the component types, JoinFeatures connects callbacks between features, and StartFeatures
 * makes objects that need the loaded game data and scene. Lower features reach higher ones through
 * callbacks set here, so that they need not know them. The passes have to run in that order, since
 * a handler joined late would miss the events that it waits for. Within a pass the rows run from
 * top to bottom.
 */
#include "app/Features.h"

#include "base/Types.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/Types.h"
#include "client/developer/DeveloperTools.h"
#include "client/device/DeepLinkFlusher.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "client/report/BugReporter.h"
#include "data/GameScript.h"
#include "data/Types.h"
#include "data/UserData.h"
#include "data/texts/LanguageMappingScript.h"
#include "dispatch/GamePacketDispatcher.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Types.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventManager.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "events/EventValentinesDayUI.h"
#include "events/Types.h"
#include "events/tutorial/TutorialManager.h"
#include "events/tutorial/Types.h"
#include "leaderboard/LeaderBoardManager.h"
#include "leaderboard/Types.h"
#include "lobby/Types.h"
#include "minigames/SlotMachineManager.h"
#include "minigames/Types.h"
#include "profile/Types.h"
#include "shop/ShopPopup.h"
#include "shop/TapjoyManager.h"
#include "shop/Types.h"
#include "social/FriendListData.h"
#include "social/Types.h"
#include "social/facebook/SocialPlayerBonusRequester.h"
#include "table/controls/Types.h"
#include "table/guide/RangeGuide.h"
#include "table/guide/Types.h"
#include "table/hud/TableHudUI.h"
#include "table/hud/Types.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/Types.h"
#include "table/view/Types.h"
#include "ui/BackKey.h"
#include "ui/Types.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"
#include "ui/widget/Types.h"
#include "ui/widget/UILabelVariantFont.h"
#include "ui/widget/UIPopupListVariantFont.h"

// --- data

static std::string MapLanguage(const SystemLanguageInfo& info)
{
    // This callback is joined before the game data is opened, so the mapping may still be null.
    // Then, as for a language without a mapping, the code is empty.
    const auto& languages = GameScript::languageMapping;
    return languages ? languages->GetMappingCode(info.language, info.script, info.country).value_or("") : "";
}

static void JoinData()
{
    ApplicationManager::Instance()->languageMapping = &MapLanguage;
    SceneManager::Instance()->onBeginScene.Add([](SceneType, SceneType) { UserData::StoreRest(); });
}

// --- ui

static void JoinUI()
{
    // Rules are added in the order of kFeatures: closing a popup, then leaving a table, and last
    // of all asking to quit.
    ApplicationManager::Instance()->AddBackKeyRule(&BackKey::ClosePopup);
    // Both widgets share this one function, which asks anew at each call instead of keeping an
    // answer from the join.
    UILabelVariantFont::onCheckVariantCallback = UIPopupListVariantFont::onCheckVariantCallback = [] {
        return ApplicationManager::Instance()->IsSupportedSystemFont();
    };
}

// Runs once the scene's objects are there, as it looks up the popup layer by its path. A missing
// target or effect file is passed on as null and doesn't end the start.
static void StartUI()
{
    const auto load = [](const char* name) {
        return ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup", name);
    };
    const SceneObject* const target = App::Get().FindObject("/holdemgame/ui/popupCamera/common_ui/popup");
    const auto effects = load("popupeffect");
    PopupManager::Instance()->Init(target ? target->GetComponent<PopupTarget>() : nullptr,
        effects ? &effects->Instantiate() : nullptr, load("popup_backscreen"));
    UIManager::Instance()->Init();
}

// --- client

static void JoinClient()
{
    ApplicationManager* const app = ApplicationManager::Instance();
    app->onRun.Add(BugReporter::Instance(), &BugReporter::Init);
    app->Object().AddComponent<DeepLinkFlusher>();
    DeveloperTools::Join();
}

static void StartClient()
{
    MyUserData::Instance()->onChangePlayer.Add([] { UIManager::Instance()->eventPopupQueue()->Drop(PopupType::None); });
    DeveloperTools::Start();
}

// --- tables

static void JoinTables()
{
    ApplicationManager::Instance()->AddBackKeyRule(&HoldemGameManager::LeaveByBackKey);
    // The login comes after the start pass, so the first table list finds this handler in place.
    GameClient::Instance()->gameLogin()->onTableList.Add(HoldemGameManager::Instance(), &HoldemGameManager::KeepTables);
}

static void StartTables() { HoldemGameManager::Instance()->Init(); }

// --- events

static void StartEvents()
{
    EventTimeWinLoseBonusUI::Create();
    EventValentinesDayUI::Create();
    DoOverAgainEventUI::Create();
    MyUserData::Instance()->onChangePlayer.Add([] { EventManager::Instance()->Restart(); });
}

// --- shop

static void IntroducePlayerToAds()
{
    TapjoyManager::Instance()->SetUserID(std::to_string(MyUserData::Instance()->playerUid()));
    TapjoyManager::Instance()->SetUserLevel(MyUserData::Instance()->level());
}

static void JoinShop()
{
    // The uid and level are read when player data arrives, not at the join, when nobody is logged
    // in yet.
    GameClient::Instance()->gameLogin()->onPlayerData.Add(&IntroducePlayerToAds);
    ApplicationManager::Instance()->onRun.Add(
        [] { ShopProductManager::Instance()->Init(ShopProductManager::CashStoreType::Google); });
    ShopProductManager::Instance()->onLateReceipt.Add(&ShopPopup::OnCashBuyCallback);
}

// --- tutorial

// The menu lets it begin and end by itself.
static void StartTutorial()
{
    // The popup queue belongs to a lower feature than the tutorial, so it asks through this
    // function, which looks at the tutorial's state at each call.
    UIManager::Instance()->eventPopupQueue()->isTutorialInProgress = [] {
        return TutorialManager::Instance()->IsInProgress();
    };
    // Called with both changes: true lets the tutorial open, false takes that back.
    HoldemGameManager::Instance()->onPlayable.Add([](bool isPlayable) {
        TutorialManager* const tutorial = TutorialManager::Instance();
        isPlayable ? tutorial->StartToOpen() : tutorial->StopToOpen();
    });
}

// --- social

static void TellAdsOfFriends()
{
    TapjoyManager::Instance()->SetFriendCount(int(FriendListData::Instance()->friends().size()));
}

static void JoinSocial()
{
    RegisterSocialJobs();
    FriendListData::Instance()->onUpdateFriends.Add(&TellAdsOfFriends);
    SocialPlayerBonusRequester::Instance()->Initialize();
}

// --- leaderboards

static void JoinLeaderBoards() { LeaderBoardManager::Instance()->Init(); }

// --- mini-games

static void StartMinigames()
{
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    tables->createSlotMachine = [](SceneObject& layer) { return SlotMachineManager::Instance()->Init(layer); };
    // Opening needs nothing here, as createSlotMachine does that part; closing clears what it
    // made.
    tables->onTableSpace.Add([](bool isOpen) {
        if (!isOpen)
            SlotMachineManager::Instance()->Clear();
    });
}

// --- all of them

static void JoinServers()
{
    // The packet handler is looked up when onInit fires, not at the join, which comes before
    // GameClient::Init.
    GameClient::Instance()->onInit.Add(
        [] { GamePacketDispatcher::Init(*GameClient::Instance()->gameNetworkManager()->packetHandler); });
    ApplicationManager::Instance()->AddBackKeyRule(&BackKey::AskToQuit); // when nobody else took the key
}

static void StartServers() { GameClient::Instance()->Init(); }

namespace {
// One row of the table. A null pass is skipped, so a feature gives just what it has: the shop's
// row has no Start, and the last row has no components.
struct Feature {
    void (*Register)(Types&); // its components
    void (*Join)() = nullptr;
    void (*Start)() = nullptr;
};

// In the order of the folders: each may join what stands above it. The link to the servers starts last: whoever waits
// for a login is there by then.
constexpr Feature kFeatures[] = {
    { &RegisterView },
    { &RegisterBase },
    { &RegisterWidgets },
    { &RegisterData, &JoinData },
    { &RegisterUI, &JoinUI, &StartUI },
    { &RegisterClient, &JoinClient, &StartClient },
    { &RegisterTables, &JoinTables, &StartTables },
    { &RegisterEvents, nullptr, &StartEvents },
    { &RegisterTutorial, nullptr, &StartTutorial },
    { &RegisterShop, &JoinShop },
    { &RegisterSocial, &JoinSocial },
    { &RegisterLeaderBoards, &JoinLeaderBoards },
    { &RegisterHud, nullptr, &TableHudUI::Create },
    { &RegisterTableView },
    { &RegisterTableControls },
    { &RegisterTableGuide, nullptr, &RangeGuide::Create },
    { &RegisterProfile },
    { &RegisterLobby },
    { &RegisterMinigames, nullptr, &StartMinigames },
    { nullptr, &JoinServers, &StartServers },
};
} // namespace

void RegisterFeatures(Types& types)
{
    for (const Feature& feature : kFeatures) {
        if (feature.Register)
            feature.Register(types);
    }
}

void JoinFeatures()
{
    for (const Feature& feature : kFeatures) {
        if (feature.Join)
            feature.Join();
    }
}

// Suspends once, after StartUI; the other rows run in one go. An exception from a row ends the
// walk and reaches the awaiting caller, so later rows are not started.
Routine StartFeatures()
{
    for (const Feature& feature : kFeatures) {
        if (feature.Start)
            feature.Start();
        // Compared by address, so that the pause stays with StartUI wherever its row stands. As
        // the table is now, StartClient is the first to run after that frame.
        if (feature.Start == &StartUI)
            co_await NextFrame(); // it has filled one
    }
}
