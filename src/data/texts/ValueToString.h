#pragma once
#include <string>

#include "protocol/GameTypes.h"

// Names of values in the current language; an empty text for a value without one.
class ValueToString {
public:
    static std::string GameActionToString(GameAction action);
    static std::string CombinationToString(HandType type);
    static std::string GameSpeedToString(GameSpeed speed);
    static std::string ItemToString(uint32_t itemIdx); // "New item" for one that only newer data has
};
