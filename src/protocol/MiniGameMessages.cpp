/*
 * Instantiates DescribeFamily for the mini games, whose list AllMessageTypes collects.
 */
#include "protocol/MiniGameMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(MiniGameMessages);
