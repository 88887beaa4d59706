#pragma once
#include <algorithm>
#include <string>

// A player's name as it may be shown. Strangers have chosen it, so nothing in it moves other text about.
inline std::string PlayerName(std::string name)
{
    std::erase_if(name, [](char letter) { return uint8_t(letter) < ' ' || letter == '\x7f'; });
    return name;
}
