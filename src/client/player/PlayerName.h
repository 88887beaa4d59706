#pragma once
#include <algorithm>
#include <string>

// A player's name, or his word about himself, as it may be shown. Strangers have written it, so nothing in it moves
// other text about.
inline std::string PlayerName(std::string name)
{
    std::erase_if(name, [](char letter) { return uint8_t(letter) < ' ' || letter == '\x7f'; });
    return name;
}
