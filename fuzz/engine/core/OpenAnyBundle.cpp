/*
 * Hands each fuzzer input to OpenAnyBundle, which aborts on a failed round trip.
 */
#include "fuzz/engine/core/OpenAnyBundle.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    OpenAnyBundle({ reinterpret_cast<const char*>(data), size });
    return 0;
}
