#pragma once
#include "protocol/HandRangeMessages.h"

// What the game server answers about starting hands.

namespace GamePacketDispatcher_Response {
void LoadHandRange(const Response::LoadHandRange& message);
void SaveHandRange(const Response::SaveHandRange& message);
} // namespace GamePacketDispatcher_Response
