/*
 * Compiles the reading, writing and printing of the mail messages.
 */
#include "protocol/MailMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(MailMessages);
