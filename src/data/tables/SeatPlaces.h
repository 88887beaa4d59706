#pragma once
#include "protocol/GameTypes.h"

// Looks up what a layout says of a seat; find(maxPlayer, index) gives a pointer. A layout knows some sizes of tables.
// Another size takes the places of the next larger one, around the middle seat, in which the player sees himself.
template <class Find> auto FindSeat(int maxPlayer, int index, const Find& find)
{
    auto found = find(maxPlayer, index);
    if (index < 0 || index >= maxPlayer)
        return found;
    for (int size = maxPlayer + 1; !found && size < int(GamePlayers::Max); ++size)
        found = find(size, index - maxPlayer / 2 + size / 2);
    return found;
}
