#pragma once
#include <cstdint>

namespace Kuv::Common {
// Hands out the numbers by which the log names sessions, the one that has been free the longest first. Any thread.
class KeyGenerator {
public:
    static int16_t AllocUniqueKey(); // throws when all 32,765 are taken
    static void FreeUniqueKey(int16_t key); // throws when it is free
};
} // namespace Kuv::Common
