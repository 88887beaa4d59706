/*
 * Compiles the reading, writing and printing of the hand range messages.
 */
#include "protocol/HandRangeMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(HandRangeMessages);
