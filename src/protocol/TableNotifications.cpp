/*
 * Instantiates DescribeFamily for the notification family, giving a vector of its message types.
 */
#include "protocol/TableNotifications.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(TableNotifications);
