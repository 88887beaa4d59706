/*
 * Instantiates DescribeFamily for the shared records, giving a vector of their types.
 */
#include "protocol/TableRecords.h"

#include "protocol/MessageCodec.h"

template std::vector<MessageType> DescribeFamily(TableRecords);
