/*
 * Hands each fuzzer input to ReadAnyType, which aborts when a body changes on rereading.
 */
#include "fuzz/protocol/ReadAnyType.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReadAnyType({ data, size });
    return 0;
}
