#pragma once
#include <string_view>

#include "engine/core/Maths.h"

// Places, turns and scales as the game data writes them: "1.5,2,3". Throws when there are fewer than three numbers.
Vector3 ParseVector3(std::string_view text);
