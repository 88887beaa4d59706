#pragma once
#include "engine/core/Maths.h"
#include <string_view>

// Reads the numbers of layout values, as "12,-3.5,0". Empty pieces don't count; what is missing is 0.
class StringToValue {
public:
    static Vector3 StringToVector3(std::string_view str, char sep);
    static Vector4 StringToVector4(std::string_view str, char sep);
};
