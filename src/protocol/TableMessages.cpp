/*
 * Instantiates DescribeFamily for the messages of play, so its code is emitted here.
 */
#include "protocol/TableMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(TableMessages);
