#pragma once
#include <map>
#include <optional>
#include <string>

// The client's small settings and marks that survive a restart: "sound", "music", "language", "last_login_type"…
class Option {
public:
    // Takes the defaults from the game data, once it is open.
    static void LoadDefaultData();

    // What was stored, be it empty; else the default; else none.
    static std::optional<std::string> GetValue(const std::string& key);
    static void SetValue(const std::string& key, const std::string& value);

private:
    static std::map<std::string, std::string> _defaultTable;
};
