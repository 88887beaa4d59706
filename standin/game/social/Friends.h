#pragma once
#include <cstdint>

class StandIn;
struct PlayerAccount;

// What several features need of friends and mail. To be used on the servers' thread.

// A bot comes or goes; his friends see it.
void SetThere(StandIn& servers, uint64_t bot, bool isThere);
bool AreFriends(const PlayerAccount& account, uint64_t uid);

// It waits in his mailbox until he takes it; bots take theirs at once. Item 1 is chips.
void SendPresent(StandIn& servers, uint64_t from, uint64_t to, uint32_t item, uint64_t count = 1);
// One gift a day for each friend; false when he has had it.
bool SendFreeChips(StandIn& servers, uint64_t from, uint64_t to);
bool HasSentFreeChipsToday(const PlayerAccount& from, uint64_t to);
