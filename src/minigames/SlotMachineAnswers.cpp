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
    if (IsSuccess(message.Result, "error PlaySlotMachine")) {
        machine->PlaySlotMachine({ .WinMoney = message.WinMoney,
            .RealReelNums = message.RealReelNums.value_or(std::vector<uint32_t> {}),
            .PayTableIndex = message.PayTableIndex });
    } else if (slotmachineGame* const game = machine->slotmachine_Game()) {
        game->FailSpin(ResultCode(message.Result));
    }
}

void GamePacketDispatcher_Response::EndSlotMachine(const Response::EndSlotMachine& message)
{
    if (IsSuccess(message.Result, "error EndSlotMachine"))
        MyUserData::Instance()->UpdateSlotTodayWinMoney(message.TodayWinMoney);
}
