#pragma once
#include <functional>
#include <map>

#include "engine/sql/Database.h"
#include "protocol/GameTypes.h"
#include "protocol/Message.h"

class Player;
struct PlayerAccount;

// Everybody who has an account, bots too.
class AccountBook {
public:
    // In an SQLite file, or in memory alone.
    explicit AccountBook(const std::string& file = "");

    // A new player, who has tried the game already.
    PlayerAccount Create(LoginUserType kind);
    void Save(const PlayerAccount& account);
    // The account of somebody who is there has changed; this may change more of it.
    std::function<void(Player& player)> BeforeSave;

    std::vector<PlayerAccount> All();
    std::optional<PlayerAccount> Find(uint64_t uid);
    std::optional<PlayerAccount> FindFacebook(const std::string& facebookId);
    // By his own key or by a ticket.
    std::optional<PlayerAccount> FindKey(const std::string& key);
    // A key for the game server. Who has no account yet makes one with it.
    std::string MakeTicket(uint64_t uid);
    bool IsTicket(const std::string& key) const { return _tickets.contains(key); }

    // Numbers that outlast the servers, as their ports.
    int Setting(const std::string& name, int otherwise);
    void SetSetting(const std::string& name, int value);

    // For features that keep more than fits into an account.
    Database& Tables() { return _database; }

private:
    std::optional<PlayerAccount> Read(RowReader& row);

    Database _database;
    std::map<std::string, uint64_t> _tickets;
};
