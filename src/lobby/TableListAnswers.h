#pragma once
#include "protocol/TableListMessages.h"

// What the game server answers to the list of tables.

namespace GamePacketDispatcher_Response {
void HoldemTableSummaryList(const Response::HoldemTableSummaryList& message);
void HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message);
} // namespace GamePacketDispatcher_Response
