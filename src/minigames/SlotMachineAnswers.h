#pragma once
#include "protocol/MiniGameMessages.h"

// What the game server tells of the slot machine.

namespace GamePacketDispatcher_Notify {
void SlotMachineInfo(const Notify::SlotMachineInfo& message);
}

namespace GamePacketDispatcher_Response {
void PlaySlotMachine(const Response::PlaySlotMachine& message);
void EndSlotMachine(const Response::EndSlotMachine& message);
} // namespace GamePacketDispatcher_Response
