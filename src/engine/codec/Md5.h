#pragma once
#include "engine/basics/Bytes.h"
#include <string>

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string Md5(ByteView data);
