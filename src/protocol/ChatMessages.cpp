/*
 * Instantiates DescribeFamily for the chat messages, from the template in MessageCodec.h.
 */
#include "protocol/ChatMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(ChatMessages);
