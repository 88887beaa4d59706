/*
 * Copies the database in the content to a file, opens it and builds the table objects from it.
 * Create drives this: it closes an earlier connection, calls OpenDatabase and then makes the
 * tables, even when the opening failed. The tables and the one connection are static and shared by
 * the whole client. At the end of the app Reset closes the connection and drops the tables.
 */
#include "data/GameScript.h"

#include "base/log/LogWriter.h"
#include "base/resource/ResourceLoader.h"
#include "data/GameDB.h"
#include "data/GlobalDataTableScript.h"
#include "data/patch/DLCDownloadManager.h"
#include "data/tables/AchievementSystemScript.h"
#include "data/tables/DailyBonusScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/tables/GameChairScript.h"
#include "data/tables/GameExpScript.h"
#include "data/tables/GamePlayerScript.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "data/tables/GameTableScript.h"
#include "data/tables/ItemAnimScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemSaleBadgeScript.h"
#include "data/tables/ItemScript.h"
#include "data/tables/MiniJacksBettingInfo.h"
#include "data/tables/MiniJacksRewardRateTable.h"
#include "data/tables/ProductScript.h"
#include "data/tables/SlotMachineBetMoneyScript.h"
#include "data/tables/SlotMachineReelScript.h"
#include "data/tables/ValentinesGiftBoxScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageMappingScript.h"
#include "data/texts/ScriptStringScript.h"
#include "data/texts/SupportLanguageScript.h"
#include "engine/core/App.h"
#include "engine/core/TextAsset.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"

std::unique_ptr<ClientStringScript> GameScript::clientStringData;
std::unique_ptr<GlobalDataTableScript> GameScript::globalData;
std::unique_ptr<SupportLanguageScript> GameScript::supportLanguage;
std::unique_ptr<LanguageMappingScript> GameScript::languageMapping;
std::unique_ptr<GameTableScript> GameScript::gameTableData;
std::unique_ptr<GamePlayerScript> GameScript::gamePlayerData;
std::unique_ptr<GameChairScript> GameScript::gameChairData;
std::unique_ptr<GameBuyinScript> GameScript::gameBuyinData;
std::unique_ptr<GameExpScript> GameScript::gameExpData;
std::unique_ptr<ScriptStringScript> GameScript::scriptStringData;
std::unique_ptr<SlotMachineReelScript> GameScript::slotMachineReelData;
std::unique_ptr<SlotMachineBetMoneyScript> GameScript::slotMachineBetMomeyData;
std::unique_ptr<ItemScript> GameScript::itemData;
std::unique_ptr<ProductScript> GameScript::productData;
std::unique_ptr<ItemSaleBadgeScript> GameScript::itemSaleBadgeData;
std::unique_ptr<ItemStringScript> GameScript::itemStringData;
std::unique_ptr<ItemGroupScript> GameScript::itemGroupData;
std::unique_ptr<ItemAnimScript> GameScript::itemAnim;
std::unique_ptr<DailyBonusScript> GameScript::GameScriptEvent::dailyBonus;
std::unique_ptr<ValentinesGiftBoxScript> GameScript::GameScriptEvent::giftBox;
std::unique_ptr<GamePocketRankTableScript> GameScript::GameScriptContents::gamePocketRankTable;
std::unique_ptr<AchievementSystemScript> GameScript::GameScriptContents::achievementSystemData;
std::unique_ptr<MiniJacksBettingInfo> GameScript::GameScriptMiniGame::jacksBettingInfo;
std::unique_ptr<MiniJacksRewardRateTable> GameScript::GameScriptMiniGame::jacksRewardRateTable;
kuvbase::GameDB GameScript::_gameDBNew;

bool GameScript::IsOpen() { return _gameDBNew.IsOpen(); }

// Calls the function with each table's pointer, in this order. Create makes and Reset drops the
// tables through this list alone, so a table left out here would stay null. The pointers differ in
// type, so the function must be generic.
template <class F> void GameScript::ForEachTable(const F& call)
{
    call(clientStringData);
    call(globalData);
    call(supportLanguage);
    call(languageMapping);
    call(gameTableData);
    call(gamePlayerData);
    call(gameChairData);
    call(gameBuyinData);
    call(gameExpData);
    call(scriptStringData);
    call(slotMachineReelData);
    call(slotMachineBetMomeyData);
    call(itemData);
    call(productData);
    call(itemSaleBadgeData);
    call(itemStringData);
    call(itemGroupData);
    call(itemAnim);
    call(events.dailyBonus);
    call(events.giftBox);
    call(contents.gamePocketRankTable);
    call(contents.achievementSystemData);
    call(minigame.jacksBettingInfo);
    call(minigame.jacksRewardRateTable);
}

// SQLite wants a file, so the one in the content is copied out.
void GameScript::OpenDatabase()
{
    const auto asset = ResourceLoader::Instance()->Load<TextAsset>("base/script", "clientscript");
    // Create catches what is thrown here and reports its text.
    if (!asset)
        throw std::runtime_error("[GameScript] the content has no base/script/clientscript");
    const std::string folder = HostSetup::Get().Folders.Data + "/Temp", path = folder + "/gamescript.bytes";
    Files::CreateFolder(folder);
    // A folder of that name can't be read as a file, so it counts as no file.
    const bool isFile = Files::Exists(path) && !Files::IsFolder(path);
    // The bytes are compared, not a version or a date. An unchanged copy is left as it is, and new
    // content replaces the old copy at the next Create.
    if (!isFile || AsText(Files::ReadAll(path)) != asset->Bytes) // a full disk takes no new one
        Files::WriteText(path, asset->Bytes);
    _gameDBNew.Create(path);
    // SQLite looks into a file only at the first statement, so without this one a wrong file would
    // pass as open.
    _gameDBNew.Query("select name from sqlite_master").Read(); // throws when it is no database

    // From now on the copy serves.
    ResourceLoader::Instance()->RemoveCache("base/script", "clientscript");
    // Only content that came as asset bundles has a bundle to unload. This follows the reading of
    // the bytes, which are needed no longer.
    if (ResourceLoader::Instance()->ResourceRepoType == ResourceLoader::RepositoryType::kAssetBundle)
        DLCDownloadManager::Instance()->Unload("base/script", true);
}

void GameScript::Create()
{
    // On a repeated Create the old connection must let go of the copy before OpenDatabase may
    // write that file anew.
    Release();
    try {
        OpenDatabase();
    } catch (const std::exception& error) {
        // The file may be open already when the trial query fails. Closed again, IsOpen tells the
        // truth and the tables made below don't read from it.
        Release();
        LogWriter::RaiseException(error.what());
    }
    // T is deduced from the pointer, so each table is made as its own class. They get the address
    // of the static GameDB, which stays valid when the connection is closed or replaced.
    ForEachTable([]<class T>(std::unique_ptr<T>& table) { table = std::make_unique<T>(&_gameDBNew); });

    const Callback reset = &Reset;
    // Create may run several times in one app, but Reset is to be registered once.
    if (!App::Get().OnEnd.Has(reset))
        App::Get().OnEnd.Add(reset);
}

// Closes the connection only; the tables keep what they have read.
void GameScript::Release() { _gameDBNew.Release(); }

// The next app in this process begins anew.
void GameScript::Reset()
{
    Release();
    // The pointers are null again, as before the first Create.
    ForEachTable([](auto& table) { table = nullptr; });
}
