/*
 * Hands each fuzzer input to ReadAnyList as text and ignores its answer.
 */
#include "fuzz/data/ReadAnyList.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReadAnyList({ reinterpret_cast<const char*>(data), size });
    return 0;
}
