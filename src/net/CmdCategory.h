#pragma once
#include <cstdint>

namespace Kuv::Net {
// Whose commands a session speaks: each kind has its own handlers.
enum class CmdCategory : uint8_t { DEFAULT = 1, DBSERVER, LOGINSERVER, GAMESERVER, COMMUNITYSERVER, TOOL, WEB };
} // namespace Kuv::Net
