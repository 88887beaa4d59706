#include "fuzz/net/ReceiveAnything.h"

// build/fuzz/src/fuzz_net fuzz/net/corpus
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReceiveAnything({ data, size });
    return 0;
}
