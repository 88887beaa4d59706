/*
 * Puts the body's size into the head, but checks it first, so that a body that is too long leaves
 * the head's length as it was.
 */
#include "net/KuvPacket.h"

#include <stdexcept>

#include "engine/basics/Text.h"

void Kuv::Net::KuvPacket::SetBodyLength()
{
    if (DataStream.size() > SharedConst::MAX_BODY_LENGTH)
        throw std::length_error(FillPlaceholders("Invalid body length at FinalizeMark.(Max:{0}, Try:{1})",
            { std::to_string(SharedConst::MAX_BODY_LENGTH), std::to_string(DataStream.size()) }));
    Header.BodyLength = uint16_t(DataStream.size());
}
