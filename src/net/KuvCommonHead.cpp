/*
 * Turns a packet's head into its wire bytes and back with shifts, so that the result does not
 * depend on the machine's byte order.
 */
#include "net/KuvCommonHead.h"

#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<Kuv::Net::KuvCommonHead::Flag> { 0, 255 };

namespace Kuv::Net {
// The low byte comes first: 0x2C followed by 0x01 gives 0x2C | 0x01 << 8, which is 300.
KuvCommonHead::KuvCommonHead(const Wire& bytes)
    : Category(bytes[0])
    , PacketFlag(Flag(bytes[1]))
    , Seq(uint16_t(bytes[2] | bytes[3] << 8))
    , Command(uint16_t(bytes[4] | bytes[5] << 8))
    , BodyLength(uint16_t(bytes[6] | bytes[7] << 8))
{
}

KuvCommonHead::Wire KuvCommonHead::GetBytes() const
{
    return { Category, PacketFlag, uint8_t(Seq), uint8_t(Seq >> 8), uint8_t(Command), uint8_t(Command >> 8),
        uint8_t(BodyLength), uint8_t(BodyLength >> 8) };
}

std::string KuvCommonHead::ToString() const
{
    return FillPlaceholders("CmdNo({0}),Flag({1}),BodyLen({2})",
        { std::to_string(Command), EnumName(PacketFlag), std::to_string(BodyLength) });
}
} // namespace Kuv::Net
