#pragma once
#include <map>
#include <optional>
#include <string>

// Reads "--set CODE=VALUE" pairs, the rest of a tool's command line. None when it holds anything else.
inline std::optional<std::map<std::string, std::string>> ReadSettings(int count, char** arguments)
{
    std::map<std::string, std::string> settings;
    for (int i = 0; i < count; i += 2) {
        const std::string setting = i + 1 < count ? arguments[i + 1] : "";
        const size_t equals = setting.find('=');
        if (arguments[i] != std::string("--set") || equals == setting.npos)
            return std::nullopt;
        settings[setting.substr(0, equals)] = setting.substr(equals + 1);
    }
    return settings;
}
