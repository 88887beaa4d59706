#pragma once
#include <string>

#include "engine/basics/Bytes.h"

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string Md5(ByteView data);
