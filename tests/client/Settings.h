/*
 * Keeps settings as pairs of code and text in a database of its own, and puts them where the game
 * looks them up, in GameScript::globalData.
 */
#pragma once
#include <optional>

#include "data/GameDB.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"

// Stands in for the settings of the game data.
class Settings {
public:
    explicit Settings(const std::string& folder)
    {
        _database.Create(folder + "/settings.db");
        _database.NonQuery("create table game_globaldatatable(code text, value text)");
    }
    // Deleting first leaves at most one row for a code; without a value the code ends up with
    // none. The new table object gets a pointer to this object's database, so Settings has to
    // outlive its use.
    void Set(const std::string& code, std::optional<std::string> value)
    {
        _database.NonQuery("delete from game_globaldatatable where code=?", code);
        if (value)
            _database.NonQuery("insert into game_globaldatatable values(?,?)", code, *value);
        GameScript::globalData = std::make_unique<GlobalDataTableScript>(&_database);
    }

private:
    kuvbase::GameDB _database;
};
