#include "fuzz/protocol/ReadAnyType.h"

// build/fuzz/src/fuzz_protocol fuzz/protocol/corpus
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReadAnyType({ data, size });
    return 0;
}
