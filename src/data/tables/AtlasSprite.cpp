/*
 * Reads an atlas name and a sprite name from neighbouring columns, trimmed so that blanks alone
 * count as no name.
 */
#include "data/tables/AtlasSprite.h"

#include "engine/basics/Text.h"
#include "engine/sql/RowReader.h"

AtlasSprite AtlasSprite::Read(const RowReader& row, int column)
{
    const std::string atlas = row.Get<std::string>(column), sprite = row.Get<std::string>(column + 1);
    return { std::string(Trim(atlas)), std::string(Trim(sprite)) };
}
