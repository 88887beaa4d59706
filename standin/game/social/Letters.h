#pragma once
#include "engine/sql/Database.h"
#include "protocol/MailMessages.h"

// What players have written to each other. Each side has its own copy, and may delete it.
class Letters {
public:
    explicit Letters(Database& database);

    // Returns the numbers of the sender's and the receiver's copy.
    std::pair<uint64_t, uint64_t> Send(uint64_t from, uint64_t to, const std::string& text, const std::string& time);
    int CountNew(uint64_t owner);

    struct Partner {
        uint64_t Uid = 0, LastIndex = 0;
        int New = 0;
    };
    // With whom he has written, the latest first.
    std::vector<Partner> Partners(uint64_t owner, int offset);
    // Before an index, or the newest for 0; the oldest first. None when there are no more.
    Struct::List<Struct::MessageMailInfo> Page(uint64_t owner, uint64_t partner, uint64_t before);
    void MarkAsRead(uint64_t owner, uint64_t partner);
    void Delete(uint64_t owner, uint64_t partner);

private:
    uint64_t Keep(uint64_t owner, uint64_t partner, uint64_t sender, const std::string& text, const std::string& time);

    Database& _database;
};
