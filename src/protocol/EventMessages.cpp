/*
 * Instantiates DescribeFamily for the event messages, using the codec's template.
 */
#include "protocol/EventMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(EventMessages);
