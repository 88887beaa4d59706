#pragma once
#include <string_view>

#include "engine/core/Maths.h"

// Reads places, turns, scales and colours as the game data writes them: "12,-3.5,0". Empty pieces don't count, nor does
// what follows the last number; with too few numbers it throws.
class StringToValue {
public:
    static Vector3 StringToVector3(std::string_view str, char sep = ',');
    static Vector4 StringToVector4(std::string_view str, char sep = ',');
};
