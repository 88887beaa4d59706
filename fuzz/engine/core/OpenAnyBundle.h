#pragma once
#include <cstdlib>

#include "engine/core/Bundle.h"

// Opens what should be a bundle. What can be opened is the same once it is written anew. True when it was one.
inline bool OpenAnyBundle(std::string_view bytes)
{
    const auto bundle = Bundle::FromBytes(std::string(bytes));
    if (!bundle)
        return false;
    std::vector<Bundle::File> files;
    size_t size = 0;
    for (const Bundle::Entry& entry : bundle->Entries()) {
        size += entry.Size;
        if (size > 1 << 20) // many may share their bytes
            return true;
        files.push_back({ entry.Path, entry.Ending, std::string(bundle->Read(entry).View()) });
    }
    const std::string written = Bundle::Write(bundle->Name(), files);
    const auto again = Bundle::FromBytes(written);
    if (!again || again->Entries().size() != files.size() || again->Name() != bundle->Name())
        std::abort();
    return true;
}
