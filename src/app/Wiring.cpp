/*
 * Connects features through callbacks. JoinFeatures hangs them in before the app runs; they are
 * called later, when the network starts, the player's data arrives or the friends change.
 */
#include "app/Wiring.h"

#include "base/ApplicationManager.h"
#include "client/BugReporter.h"
#include "client/DeepLinkFlusher.h"
#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "client/MyUserData.h"
#include "data/GameScript.h"
#include "data/texts/LanguageMappingScript.h"
#include "dispatch/GamePacketDispatcher.h"
#include "engine/ads/AdSdk.h"
#include "social/FriendListData.h"
#include "table/model/HoldemGameManager.h"
#include "ui/BackKey.h"
#include "ui/widget/UILabelVariantFont.h"
#include "ui/widget/UIPopupListVariantFont.h"

// Gives an empty text when the mapping is not loaded or has no match.
static std::string MapLanguage(const SystemLanguageInfo& info)
{
    const auto& languages = GameScript::languageMapping;
    return languages ? languages->GetMappingCode(info.language, info.script, info.country).value_or("") : "";
}

// Hooked to onInit, because the packet handler is dereferenced here and has to exist by then.
static void RegisterHandlers()
{
    GamePacketDispatcher::Init(*GameClient::Instance()->gameNetworkManager()->packetHandler);
}

// Without an ad SDK there is nobody to tell, and nothing happens.
static void IntroducePlayerToAds()
{
    if (AdSdk* const ads = AdSdk::Current()) {
        ads->SetUserId(std::to_string(MyUserData::Instance()->playerUid()));
        ads->SetUserLevel(MyUserData::Instance()->level());
    }
}

static void TellAdsOfFriends()
{
    if (AdSdk* const ads = AdSdk::Current())
        ads->SetFriendCount(int(FriendListData::Instance()->friends().size()));
}

void JoinFeatures()
{
    ApplicationManager* const app = ApplicationManager::Instance();
    app->onRun.Add(BugReporter::Instance(), &BugReporter::Init);
    app->languageMapping = &MapLanguage;
    // The rules go from the nearest thing to the widest: a pop-up, the table, the whole app.
    app->AddBackKeyRule(&BackKey::ClosePopup);
    app->AddBackKeyRule(&HoldemGameManager::LeaveByBackKey);
    app->AddBackKeyRule(&BackKey::AskToQuit);
    // Both widgets share one check, which asks anew at each call and so follows later changes.
    UILabelVariantFont::onCheckVariantCallback = UIPopupListVariantFont::onCheckVariantCallback = [] {
        return ApplicationManager::Instance()->IsSupportedSystemFont();
    };

    app->Object().AddComponent<DeepLinkFlusher>();
    GameClient::Instance()->onInit.Add(&RegisterHandlers);
    GameClient::Instance()->gameLogin()->onPlayerData.Add(&IntroducePlayerToAds);
    FriendListData::Instance()->onUpdateFriends.Add(&TellAdsOfFriends);
    // The table list arrives with the login, and the game manager takes it from there.
    GameClient::Instance()->gameLogin()->onTableList.Add(HoldemGameManager::Instance(), &HoldemGameManager::KeepTables);
}
