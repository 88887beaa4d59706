/*
 * Instantiates DescribeFamily for the shop's messages, so its code is emitted here.
 */
#include "protocol/ShopMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(ShopMessages);
