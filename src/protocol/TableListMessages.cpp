/*
 * Instantiates DescribeFamily for the table list's messages, so its code is emitted here.
 */
#include "protocol/TableListMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(TableListMessages);
