/*
 * Matches a table kind against a filter and packs it into a hash or a string.
 */
#include "protocol/TableCondition.h"

#include "engine/basics/EnumNames.h"

bool TableCondition::Compare::Equals(const Compare& other) const
{
    return other.Game == Game && other.Rule == Rule && (other.Players == GamePlayers::Max || other.Players == Players)
        && (other.Speed == GameSpeed::Max || other.Speed == Speed) && other.BuyinIdx == BuyinIdx;
}

int32_t TableCondition::GetHashCode() const
{
    // The fields are eight bits wide but only six apart, so neighbours overlap: Players 1 with
    // BuyinIdx 0 gives the same bits as Players 0 with BuyinIdx 64.
    const uint32_t hash = uint32_t(Game()) << 24 | (uint32_t(Rule()) << 18 & 0x3FC0000)
        | (uint32_t(Speed()) << 12 & 0xFF000) | (uint32_t(Players()) << 6 & 0x3FC0) | (uint32_t(BuyinIdx()) & 0xFF);
    return int32_t(hash);
}

std::string TableCondition::ToString() const
{
    return EnumName(Game()) + ',' + EnumName(Rule()) + ',' + EnumName(Speed()) + ',' + EnumName(Players()) + ','
        + std::to_string(BuyinIdx());
}
