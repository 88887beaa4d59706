#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/GameDB.h"

// A table of user.db. It knows the version of its layout that this client expects, and brings whatever the device
// holds under its name to that version.
class IUserData {
public:
    virtual ~IUserData() = default;
    IUserData(const IUserData&) = delete;
    IUserData& operator=(const IUserData&) = delete;

    const std::string& GetTableIdentifier() const { return _tableIdentifier; }
    uint32_t GetTableVersion() const { return _tableVersion; }
    // The identifier; from version 2 on with the version behind it.
    const std::string& GetTableName() const { return _tableName; }

    // Makes or upgrades the table, given the names of those in the file.
    void Create(const std::vector<std::string>& foundNames);
    // Reads what is kept in memory.
    virtual void Init() = 0;
    // Writes again what the disk had no room for, or another run of the game held up.
    void StoreRest();
    // Makes the table of the version toVer. From one version to the next it may take over rows.
    virtual void MigrateData(
        uint32_t fromVer, uint32_t toVer, const std::string& fromTableName, const std::string& toTableName) = 0;

protected:
    IUserData(kuvbase::GameDB& userDB, std::string identifier, uint32_t version);

    template <class... Values> int NonQuery(std::string_view statement, const Values&... values)
    {
        return _userDB.NonQuery(statement, values...);
    }
    template <class... Values> RowReader Query(std::string_view statement, const Values&... values)
    {
        return _userDB.Query(statement, values...);
    }
    // Does all of it, or logs the error under this name and leaves the file as it was.
    bool Try(std::string_view name, const std::function<void()>& work);
    // The same for a change that memory holds, too: one that fails is made up for by StoreRest.
    void Store(std::string_view name, const std::function<void()>& change) { _hasRest |= !Try(name, change); }
    // Brings the table to what memory holds.
    virtual void StoreAll() { }

private:
    void CreateCurrent();
    std::string NameOfVersion(uint32_t version) const;

    kuvbase::GameDB& _userDB;
    const std::string _tableIdentifier;
    const uint32_t _tableVersion;
    const std::string _tableName;
    bool _hasRest = false;
};
