/*
 * Seats the player, moves the view to the slot machine and plays a spin whose result is given
 * beforehand. The three samples differ in that result and in the moment they stop at: right at the
 * start, after 2.2 seconds or after 8.
 */
#include "app/samples/Sample.h"
#include "client/player/MyUserData.h"
#include "minigames/SlotMachineManager.h"
#include "table/space/GameSpaceManager.h"

namespace {
// The slot machine, after a spin for $100 that stopped on these rows.
void Spin(Sample& sample, std::vector<uint32_t> rows, uint32_t payRow, Money win, double seconds)
{
    sample.Sit();
    MyUserData::Instance()->UpdateSlotTodayWinMoney(84'000);
    GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, false);
    // The move gets half a second before the spin starts.
    sample.Wait(0.5);
    SlotMachineManager::Instance()->PlaySlotMachine(
        { .WinMoney = win, .RealReelNums = std::move(rows), .PayTableIndex = payRow });
    sample.Wait(seconds);
}

void ShowSlot(Sample& sample) { Spin(sample, { 2, 12, 24 }, 3, 1200, 8); }
void ShowSlotSpin(Sample& sample) { Spin(sample, { 2, 12, 24 }, 3, 1200, 0); }
void ShowSlotWin(Sample& sample) { Spin(sample, { 4, 28, 4 }, 5, 5000, 2.2); }

constexpr SampleScreen kScreens[] = {
    { "slot", &ShowSlot },
    { "slot_spin", &ShowSlotSpin },
    { "slot_win", &ShowSlotWin },
};
} // namespace

std::span<const SampleScreen> SlotMachineSamples() { return kScreens; }
