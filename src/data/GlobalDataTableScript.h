#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// The client's settings by code: addresses, time-outs, sizes, places. A code that is missing is logged at each call.
class GlobalDataTableScript {
public:
    explicit GlobalDataTableScript(kuvbase::GameDB* gameDB);

    // 0 for a missing code; a value that is no such number throws.
    int32_t GetInt(const std::string& code);
    uint32_t GetUInt(const std::string& code) { return uint32_t(GetInt(code)); }
    float GetFloat(const std::string& code);
    bool GetBool(const std::string& code) { return GetInt(code) != 0; }
    std::optional<std::string> GetData(const std::string& code) const;

private:
    const std::string* Find(const std::string& code, const char* getter) const;
    template <class T>
    T GetNumber(const std::string& code, const char* getter, std::unordered_map<std::string, T>& converted);

    std::unordered_map<std::string, std::string> _dataTable;
    std::unordered_map<std::string, int32_t> _intTable;
    std::unordered_map<std::string, float> _floatTable;
};
