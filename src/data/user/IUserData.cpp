/*
 * Gives a table its versioned name, brings an older one up step by step and runs changes as a
 * whole or not at all. Derived classes supply the layout in MigrateData and, if they hold a copy
 * in memory, StoreAll. A failed Store sets a flag that makes StoreRest write that copy again.
 */
#include "data/user/IUserData.h"

#include "base/log/LogWriter.h"
#include "engine/basics/Numbers.h"

static uint32_t CheckVersion(const std::string& identifier, uint32_t version)
{
    if (version != 0)
        return version;
    LogWriter::WriteWarningAll("[UserData] tableVersion is 0, forcely changed to 1. identifier: {}", identifier);
    return 1;
}

// Members are set in the order of their declaration, and the name is built from the identifier and
// the version, so these two must stay declared before it.
IUserData::IUserData(kuvbase::GameDB& userDB, std::string identifier, uint32_t version)
    : _userDB(userDB)
    , _tableIdentifier(std::move(identifier))
    , _tableVersion(CheckVersion(_tableIdentifier, version))
    , _tableName(NameOfVersion(_tableVersion))
{
}

std::string IUserData::NameOfVersion(uint32_t version) const
{
    // "user_device" stays as it is for version 1 and becomes "user_device2" for version 2.
    return version < 2 ? _tableIdentifier : _tableIdentifier + std::to_string(version);
}

bool IUserData::Try(std::string_view name, const std::function<void()>& work)
{
    try {
        _userDB.AllOrNothing(work);
        return true;
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[UserData] error using {} Query: {}", std::string(name), error.what());
        return false;
    }
}

void IUserData::StoreRest()
{
    if (!_hasRest || !_userDB.IsOpen())
        return;
    // The flag stays set if this fails too, so the next call tries again.
    _hasRest = !Try(_tableIdentifier, [this] {
        CreateCurrent(); // a full disk has no room for the table either
        StoreAll();
    });
}

void IUserData::CreateCurrent() { MigrateData(_tableVersion, _tableVersion, _tableName, _tableName); }

void IUserData::Create(const std::vector<std::string>& foundNames)
{
    const auto found = std::find_if(foundNames.begin(), foundNames.end(),
        [this](const std::string& name) { return name.find(_tableIdentifier) != name.npos; });
    if (found == foundNames.end())
        return CreateCurrent();
    if (*found == _tableName)
        return;

    const std::string number = found->substr(found->find(_tableIdentifier) + _tableIdentifier.size());
    // The bare identifier counts as version 1. If version 3 of "x" is wanted, "x2" is upgraded,
    // while "x4" is dropped and made anew.
    const auto version = *found == _tableIdentifier ? 1 : ParseNumber<uint32_t>(number);
    if (!version || *version >= _tableVersion) {
        // Of a newer client, or of somebody else.
        _userDB.DropTable(*found);
        return CreateCurrent();
    }
    // Going from 1 to 3 makes x2 from x, drops x, makes x3 from x2 and drops x2. Each old table
    // goes after its step, since the step may copy rows from it.
    for (uint32_t from = *version; from < _tableVersion; ++from) {
        MigrateData(from, from + 1, NameOfVersion(from), NameOfVersion(from + 1));
        _userDB.DropTable(NameOfVersion(from));
    }
}
