/*
 * Instantiates DescribeFamily for the friend messages, using the codec's template.
 */
#include "protocol/FriendMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(FriendMessages);
