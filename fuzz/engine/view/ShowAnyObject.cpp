#include "fuzz/engine/view/ShowAnyObject.h"

// build/fuzz/src/fuzz_engine_view fuzz/engine/view/corpus content/base/object/ui/widget
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ShowAnyObject({ reinterpret_cast<const char*>(data), size });
    return 0;
}
