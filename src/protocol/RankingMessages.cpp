/*
 * Explicitly instantiates DescribeFamily for the achievement and ranking messages in
 * RankingMessages.
 */
#include "protocol/RankingMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(RankingMessages);
