/*
 * Explicitly instantiates DescribeFamily for the connection, device and notice messages in
 * ServiceMessages.
 */
#include "protocol/ServiceMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(ServiceMessages);
