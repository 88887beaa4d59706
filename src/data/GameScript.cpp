#include "data/GameScript.h"

#include "base/LogWriter.h"
#include "data/ClientStringScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/ItemStringScript.h"
#include "data/LanguageMappingScript.h"
#include "data/ScriptStringScript.h"
#include "data/SupportLanguageScript.h"
#include "engine/core/App.h"
#include "engine/core/TextAsset.h"
#include "engine/files/AppFolders.h"
#include "engine/files/Files.h"

std::unique_ptr<ClientStringScript> GameScript::clientStringData;
std::unique_ptr<GlobalDataTableScript> GameScript::globalData;
std::unique_ptr<SupportLanguageScript> GameScript::supportLanguage;
std::unique_ptr<LanguageMappingScript> GameScript::languageMapping;
std::unique_ptr<ScriptStringScript> GameScript::scriptStringData;
std::unique_ptr<ItemStringScript> GameScript::itemStringData;
kuvbase::GameDB GameScript::_gameDBNew;

// SQLite wants a file, so the one in the content is copied out.
void GameScript::OpenDatabase()
{
    const auto asset = AssetCast<TextAsset>(App::Get().Assets.Find("base/script/clientscript", AssetKind::Text));
    if (!asset)
        throw std::runtime_error("[GameScript] the content has no base/script/clientscript");
    const std::string folder = AppFolders::Current.Data + "/Temp", path = folder + "/gamescript.bytes";
    Files::CreateFolder(folder);
    Files::WriteText(path, asset->Bytes);
    _gameDBNew.Create(path);
}

void GameScript::Create()
{
    kuvbase::GameDB* const gameDB = &_gameDBNew;
    gameDB->Release();
    try {
        OpenDatabase();
    } catch (const std::exception& error) {
        LogWriter::RaiseException(error.what());
    }
    clientStringData = std::make_unique<ClientStringScript>(gameDB);
    globalData = std::make_unique<GlobalDataTableScript>(gameDB);
    supportLanguage = std::make_unique<SupportLanguageScript>(gameDB);
    languageMapping = std::make_unique<LanguageMappingScript>(gameDB);
    scriptStringData = std::make_unique<ScriptStringScript>(gameDB);
    itemStringData = std::make_unique<ItemStringScript>(gameDB);

    const Callback reset = &Reset;
    if (!App::Get().OnEnd.Has(reset))
        App::Get().OnEnd.Add(reset);
}

void GameScript::Release() { _gameDBNew.Release(); }

// The next app in this process begins anew.
void GameScript::Reset()
{
    Release();
    clientStringData = nullptr;
    globalData = nullptr;
    supportLanguage = nullptr;
    languageMapping = nullptr;
    scriptStringData = nullptr;
    itemStringData = nullptr;
}
