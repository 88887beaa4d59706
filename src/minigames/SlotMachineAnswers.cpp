#include "minigames/SlotMachineAnswers.h"

#include "client/MyUserData.h"
#include "minigames/SlotMachineManager.h"
#include "minigames/slotmachineGame.h"
#include "protocol/ResultCode.h"

void GamePacketDispatcher_Notify::SlotMachineInfo(const Notify::SlotMachineInfo& message)
{
    MyUserData::Instance()->UpdateSlotTodayWinMoney(message.TodayWinMoney);
}

void GamePacketDispatcher_Response::PlaySlotMachine(const Response::PlaySlotMachine& message)
{
    SlotMachineManager* const machine = SlotMachineManager::Instance();
    if (LogIfRefused(message.Result, "error PlaySlotMachine")) {
        if (slotmachineGame* const game = machine->slotmachine_Game())
            game->FailSpin(ResultCode(message.Result));
        return;
    }
    machine->PlaySlotMachine({ .WinMoney = message.WinMoney,
        .RealReelNums = message.RealReelNums.value_or(std::vector<uint32_t> {}),
        .PayTableIndex = message.PayTableIndex });
}

void GamePacketDispatcher_Response::EndSlotMachine(const Response::EndSlotMachine& message)
{
    if (!LogIfRefused(message.Result, "error EndSlotMachine"))
        MyUserData::Instance()->UpdateSlotTodayWinMoney(message.TodayWinMoney);
}
