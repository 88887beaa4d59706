#pragma once
#include <stdexcept>

#include "data/patch/DLCDownloadManager.h"

// Reads what should be a content list. True when it was one.
inline bool ReadAnyList(std::string_view text)
{
    try {
        return DLCDownloadManager::ParseRawToDLCData(text).has_value();
    } catch (const std::exception&) {
        return false; // the download counts as failed
    }
}
