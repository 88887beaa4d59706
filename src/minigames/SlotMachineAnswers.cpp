/*
 * Passes on what the server tells of the slot machine. An accepted spin goes to the manager, while
 * the day's winnings go to the player's data, both from the notice and from the answer to
 * EndSlotMachine.
 */
#include "minigames/SlotMachineAnswers.h"

#include "client/player/MyUserData.h"
#include "minigames/SlotMachineManager.h"
#include "protocol/ResultCode.h"

void GamePacketDispatcher_Notify::SlotMachineInfo(const Notify::SlotMachineInfo& message)
{
    MyUserData::Instance()->UpdateSlotTodayWinMoney(message.TodayWinMoney);
}

void GamePacketDispatcher_Response::PlaySlotMachine(const Response::PlaySlotMachine& message)
{
    if (LogIfRefused(message.Result, "error PlaySlotMachine"))
        return; // the machine tells why
    // A missing list of reels becomes an empty one, so the manager gets a list either way.
    SlotMachineManager::Instance()->PlaySlotMachine({ .WinMoney = message.WinMoney,
        .RealReelNums = message.RealReelNums.value_or(std::vector<uint32_t> {}),
        .PayTableIndex = message.PayTableIndex });
}

void GamePacketDispatcher_Response::EndSlotMachine(const Response::EndSlotMachine& message)
{
    if (!LogIfRefused(message.Result, "error EndSlotMachine"))
        MyUserData::Instance()->UpdateSlotTodayWinMoney(message.TodayWinMoney);
}
