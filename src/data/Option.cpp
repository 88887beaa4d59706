/*
 * Looks up a setting in the user's stored options first and then among the defaults from the game
 * data.
 */
#include "data/Option.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/UserData.h"
#include "data/user/OptionData.h"

std::map<std::string, std::string> Option::_defaultTable;

void Option::LoadDefaultData()
{
    // The option's key, then its code in the global data.
    static constexpr std::pair<const char*, const char*> kCodes[] = {
        { "sound", "DEF_OP_SOUND" },
        { "music", "DEF_OP_MUSIC" },
        { "notification", "DEF_OP_NOTIFICATION" },
        { "is_written_sys_info", "DEF_OP_IS_WRITTEN_SYS_INFO" },
    };
    for (const auto& [key, code] : kCodes) {
        // Otherwise a code that is gone from newly loaded data would leave its old default behind.
        _defaultTable.erase(key);
        if (const auto value = GameScript::globalData->GetData(code))
            _defaultTable[key] = *value;
    }
}

std::optional<std::string> Option::GetValue(const std::string& key)
{
    // Before the user data is created, not even a default is given.
    if (!UserData::option)
        return std::nullopt;
    if (const auto stored = UserData::option->GetValue(key))
        return stored;
    const auto value = _defaultTable.find(key);
    return value == _defaultTable.end() ? std::nullopt : std::optional(value->second);
}

void Option::SetValue(const std::string& key, const std::string& value)
{
    // Without user data the value is dropped silently.
    if (UserData::option)
        UserData::option->SetValue(key, value);
}
