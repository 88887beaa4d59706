#pragma once
#include <memory>

#include "data/GameDB.h"

class ClientStringScript;
class GlobalDataTableScript;
class ItemStringScript;
class LanguageMappingScript;
class ScriptStringScript;
class SupportLanguageScript;

// The game data: settings, texts and tables that come with the content. Each table is read once, at start.
//
//   GameScript::globalData->GetFloat("SERVER_CONN_RECONN_DELAY")
class GameScript {
public:
    // Opens the database of the content. When there is none, the tables are empty.
    static void Create();
    static void Release();

    // None before Create.
    static std::unique_ptr<ClientStringScript> clientStringData;
    static std::unique_ptr<GlobalDataTableScript> globalData;
    static std::unique_ptr<SupportLanguageScript> supportLanguage;
    static std::unique_ptr<LanguageMappingScript> languageMapping;
    static std::unique_ptr<ScriptStringScript> scriptStringData;
    static std::unique_ptr<ItemStringScript> itemStringData;

private:
    static void OpenDatabase();
    static void Reset();

    static kuvbase::GameDB _gameDBNew;
};
