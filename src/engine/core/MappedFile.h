#pragma once
#include "engine/core/FileBytes.h"

// The bytes of a file that stays on the disk; nothing when there is none.
FileBytes MapFile(const std::string& path);
