#pragma once
#include <string>
#include <string_view>

#include "engine/basics/Bytes.h"

// With padding, without line breaks.
std::string ToBase64(ByteView data);
// Skips blanks and line breaks; throws on anything else that does not belong there.
Bytes FromBase64(std::string_view text);
