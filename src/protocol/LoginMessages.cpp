/*
 * Compiles the reading, writing and printing of the login messages.
 */
#include "protocol/LoginMessages.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(LoginMessages);
