#pragma once
#include "protocol/ShopMessages.h"

// What the game server answers to the shop.

namespace GamePacketDispatcher_Response {
void TakeDailyFreeChip(const Response::TakeDailyFreeChip& message);
void TakeAlmostLostFreeChip(const Response::TakeAlmostLostFreeChip& message);
} // namespace GamePacketDispatcher_Response
