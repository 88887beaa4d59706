/*
 * Gives today's UTC date as text and instantiates the message descriptions for the account
 * records.
 */
#include "standin/game/account/PlayerAccount.h"

#include "engine/time/WallClock.h"
#include "protocol/MessageCodec.h"

std::string Today() { return WallClock::UtcNow().Print("yyyy-MM-dd"); }

template std::vector<MessageType> DescribeFamily(AccountRecords);
