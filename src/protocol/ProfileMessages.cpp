/*
 * Explicitly instantiates DescribeFamily for the profile messages listed in ProfileMessages.
 */
#include "protocol/ProfileMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(ProfileMessages);
