#include "fuzz/engine/view/ShowAnyObject.h"

// The widgets in content/base/object/ui/widget/ are a good corpus, too.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ShowAnyObject({ reinterpret_cast<const char*>(data), size });
    return 0;
}
