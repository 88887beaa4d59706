/*
 * Instantiates DescribeFamily for the account records, with the codec's header at hand.
 */
#include "standin/game/PlayerAccount.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(AccountRecords);
