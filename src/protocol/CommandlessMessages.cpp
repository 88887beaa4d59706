/*
 * Instantiates DescribeFamily for the messages without a command.
 */
#include "protocol/CommandlessMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(CommandlessMessages);
