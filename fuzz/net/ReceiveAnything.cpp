/*
 * Plays each fuzzer input to a client as if a server had sent it.
 */
#include "fuzz/net/ReceiveAnything.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReceiveAnything({ data, size });
    return 0;
}
