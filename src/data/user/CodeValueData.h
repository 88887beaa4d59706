#pragma once
#include <optional>
#include <unordered_map>

#include "data/user/IUserData.h"

// A table of texts under text keys, all kept in memory.
class CodeValueData : public IUserData {
public:
    void Init() override;
    void MigrateData(uint32_t, uint32_t, const std::string&, const std::string&) override;

    std::optional<std::string> GetValue(const std::string& code) const;
    // One that can't be stored holds for this run.
    void SetValue(const std::string& code, const std::string& value);
    void Clear();

protected:
    // The log names the table by the class, and by a short name when it is cleared.
    CodeValueData(kuvbase::GameDB& userDB, const char* identifier, const char* className, const char* shortName);

private:
    void StoreAll() override;
    void Save(const std::string& code, const std::string& value);

    const std::string _className, _shortName;
    std::unordered_map<std::string, std::string> _values;
};
