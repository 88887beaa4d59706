/*
 * Checks the game's settings and texts: reading by code or index, the fall back to English, the
 * change of language and the mapping of device languages. Fixture tests start from the tables that
 * GameScript::Create loads, while some build small in-memory databases to control single rows. The
 * last two tests use GameTest directly because they must choose the asset bundle as source before
 * GameScript::Create runs. Most expectations go through the shared statics of GameScript and
 * LanguageManager, and the captured log shows which problems are reported.
 */
#include "base/resource/ResourceLoader.h"
#include "data/GameDB.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/patch/DLCDownloadManager.h"
#include "data/patch/DLCManager.h"
#include "data/patch/DLCRepository.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/ILanguageChangeObserver.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/LanguageMappingScript.h"
#include "data/texts/SupportLanguageScript.h"
#include "data/texts/ValueToString.h"
#include "engine/files/Files.h"
#include "tests/GameTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
class TextsTest : public GameTest {
protected:
    void SetUp() override
    {
        // Loading the shipped tables must log nothing; otherwise later exact comparisons of the
        // log would also see entries left by the setup.
        GameScript::Create();
        ASSERT_THAT(log.Take(), IsEmpty());
    }
};

// Records each notification in order, so a missing, repeated or late call shows up in the list.
struct Observer : ILanguageChangeObserver {
    void OnLanguageChanged(const std::string& langCode) override { heard.push_back(langCode); }
    std::vector<std::string> heard;
};

TEST_F(TextsTest, SettingsAreReadByCode)
{
    GlobalDataTableScript& data = *GameScript::globalData;
    EXPECT_EQ(data.GetInt("TABLE_SPACE_WIDTH"), 1136);
    EXPECT_EQ(data.GetFloat("TABLE_CAMERA_MOVE_SEC"), 0.4f);
    EXPECT_EQ(data.GetData("DEF_OP_LANGUAGE"), "en");
    // The value "en" exists but isn't a number: this throws, unlike an unknown code, which gives 0
    // and a warning.
    EXPECT_THROW(data.GetInt("DEF_OP_LANGUAGE"), std::invalid_argument);
    // Asked twice on purpose: the warning is expected for each failed read, not just for the
    // first.
    EXPECT_EQ(data.GetFloat("X"), 0);
    EXPECT_EQ(data.GetFloat("X"), 0);
    const std::string warning = "[Warning] [GameScript] Not exists code in GetFloat. code: X";
    EXPECT_THAT(log.Take(), ElementsAre(warning, warning));
}

TEST_F(TextsTest, OptionsFallBackToTheGameData)
{
    UserData::Create();
    EXPECT_EQ(Option::GetValue("music"), std::nullopt);
    Option::LoadDefaultData();
    EXPECT_EQ(Option::GetValue("music"), "0.5");
    // An empty value counts as set, so it must not fall back to the default "0.5".
    Option::SetValue("music", "");
    EXPECT_EQ(Option::GetValue("music"), "");
}

TEST_F(TextsTest, ChangingTheLanguageChangesEveryText)
{
    LanguageManager& manager = *LanguageManager::Instance();
    Observer observer, leaving;
    manager.AddChangeObserver(&observer);
    // The second registration is refused with a log entry. Had it been accepted, observer.heard
    // would hold "en" twice.
    manager.AddChangeObserver(&observer);
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("Already added")));
    manager.AddChangeObserver(&leaving);

    manager.Init("en");
    EXPECT_EQ(manager.stringTable()->GetString(39), "Fold");
    EXPECT_EQ(manager.stringTable()->GetString("ko", 39), "폴드");
    EXPECT_EQ(ValueToString::CombinationToString(HandType::FullHouse), "Full house");
    EXPECT_THAT(manager.stringTable()->GetString(202), HasSubstr("\n"));
    EXPECT_EQ(manager.stringTable()->GetString(999999), "");

    manager.RemoveChangeObserver(&leaving);
    manager.ChangeLanguage("ko");
    // Choosing the current language again notifies nobody, so "ko" is heard once. The observer
    // removed before the change knows only the "en" of Init.
    manager.ChangeLanguage("ko");
    EXPECT_EQ(manager.stringTable()->GetString(39), "폴드");
    EXPECT_EQ(ValueToString::GameActionToString(GameAction::Fold), "폴드");
    EXPECT_THAT(observer.heard, ElementsAre("en", "ko"));
    EXPECT_THAT(leaving.heard, ElementsAre("en"));
}

TEST_F(TextsTest, WhatALanguageLacksIsReadInTheDefaultOne)
{
    // The shipped tables can't answer for "fr": the failed query is logged and index 39 still
    // gives the English "Fold".
    GameScript::clientStringData->ReloadStringList("fr");
    EXPECT_EQ(GameScript::clientStringData->GetString(39), "Fold");
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("[GameScript] error using ReloadStringList Query: ")));

    // Half of it is translated, and the player comes from another language.
    kuvbase::GameDB database;
    database.Create(":memory:");
    for (const char* const table : { "game_stringtable", "holdem_item_name_str_list", "holdem_item_desc_str_list" }) {
        database.NonQuery("create table " + std::string(table) + " (idx int, en text, ko text, fr text)");
        database.NonQuery("insert into " + std::string(table)
            + " values (1, 'Fold', '폴드', ''), (2, 'Call', '콜', 'Suivre'), (3, 'Check', '체크', null)");
    }
    ClientStringScript texts(&database);
    ItemStringScript items(&database);
    // Korean is loaded first so that leftovers would show. After "fr", an empty text (1) and a
    // null (3) must give English, not "폴드" or "체크"; only 2 has its own "Suivre".
    for (const char* const language : { "ko", "fr" }) {
        texts.ReloadStringList(language);
        items.ReloadStringList(language);
    }
    const char* const expected[] = { "Fold", "Suivre", "Check" };
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(texts.GetString(i + 1), expected[i]);
        EXPECT_EQ(items.GetName(uint32_t(i + 1)), expected[i]);
        EXPECT_EQ(items.GetDesc(uint32_t(i + 1)), expected[i]);
    }
}

TEST_F(TextsTest, AnItemOfNewerDataHasAName)
{
    LanguageManager::Instance()->Init("en");
    EXPECT_EQ(ValueToString::ItemToString(166), "Dark chocolate");
    // An id without a row gets a general name instead of an empty one.
    EXPECT_EQ(ValueToString::ItemToString(987654), "New item");
}

TEST_F(TextsTest, DeviceLanguagesAreMapped)
{
    EXPECT_THAT(GameScript::supportLanguage->GetCodes(), ElementsAre("en", "ko"));
    EXPECT_EQ(GameScript::supportLanguage->GetLocalName("ko"), "한국어");
    kuvbase::GameDB database;
    database.Create(":memory:");
    database.NonQuery("create table game_languagemapping (iso_code text, game_code text)");
    database.NonQuery("insert into game_languagemapping values ('zh-Hant', 'tw'), ('zh', 'cn'), ('pt_BR', 'br')");
    const LanguageMappingScript mapping(&database);
    // The script is tried before the bare language: zh with Hant finds "tw", while Hans has no row
    // and falls back to "zh", so "cn". For pt only the region BR has a row, so PT finds nothing.
    EXPECT_EQ(mapping.GetMappingCode("zh", "Hant", "TW"), "tw");
    EXPECT_EQ(mapping.GetMappingCode("zh", "Hans", "CN"), "cn");
    EXPECT_EQ(mapping.GetMappingCode("pt", "", "BR"), "br");
    EXPECT_EQ(mapping.GetMappingCode("pt", "", "PT"), std::nullopt);
}

// Its bundle is as large as the database.
TEST_F(GameTest, TheDownloadedDatabaseIsCopiedAndLetGo)
{
    ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
    DLCManager& bundles = *DLCDownloadManager::Instance()->Object().GetComponent<DLCManager>();
    // The file name and checksum given here are repeated in the bundle's entry below, which ties
    // the entry to the stored file.
    DLCRepository::Instance()->Write("script", "hash", Files::ReadAll(setup.Folders.Shipped + "/base/script.bundle"));
    bundles.AddDLCInfo("base/script", { .bundleName = "base/script", .fileName = "script", .checksum = "hash" });
    GameScript::Create();
    EXPECT_EQ(GameScript::globalData->GetInt("TABLE_SPACE_WIDTH"), 1136);
    // With the cache cleaned, a failing Load shows that the bundle was let go. Loading Korean
    // afterwards then proves that the tables read from their own copy.
    DLCRepository::Instance()->CleanCache();
    EXPECT_FALSE(bundles.Load("base/script", "clientscript")) << "the bundle is still open";
    LanguageManager::Instance()->Init("ko");
    EXPECT_EQ(GameScript::clientStringData->GetString(39), "폴드");
}

TEST_F(GameTest, WithoutADatabaseTheTablesAreEmpty)
{
    ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
    // Create reports the missing database but still makes the tables, so callers get nullopt or an
    // empty text and needn't check for null.
    GameScript::Create();
    EXPECT_THAT(TakeExceptions(), ElementsAre(HasSubstr("no base/script/clientscript")));
    EXPECT_THAT(
        log.Take(), Contains(HasSubstr("[GameScript] error using DataTableScript Query: [GameDB] conn == null")));
    EXPECT_EQ(GameScript::globalData->GetData("LOGIN_SERV_IP"), std::nullopt);
    EXPECT_EQ(GameScript::clientStringData->GetString(1), "");
}
} // namespace
