#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "app/Stage.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "minigames/Reel.h"
#include "minigames/SlotMachineManager.h"
#include "minigames/slotmachineGame.h"
#include "protocol/TableMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/player/Client.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/space/GameSpaceManager.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"

using testing::ElementsAre;

namespace {
slotmachineGame& Game() { return *SlotMachineManager::Instance()->slotmachine_Game(); }
bool IsReady() { return Game().SlotMachineState == SlotStateType::kReady; }

// One name for each reel, in the order of Reels(). A reel that rests on a row without a symbol
// gives an empty string, so the positions still match.
std::vector<std::string> SymbolsOnLine()
{
    std::vector<std::string> symbols;
    for (const Ref<Reel>& reel : Game().Reels())
        symbols.push_back(reel->SymbolOnLine());
    return symbols;
}

class SlotMachineTest : public testing::Test {
protected:
    SlotMachineTest() { Files::CreatePrivateFolder(folder); }
    ~SlotMachineTest() override { Files::DeleteTree(folder); }

    // The process id keeps test processes that run side by side apart. Tests within one process
    // share the name, which is why the destructor has to clear the folder for the next.
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-slot-" + std::to_string(getpid()));
};

// At the machine, where he came by the button at his table.
class SlotPlayer : public Client {
public:
    explicit SlotPlayer(const std::string& folder)
        : Client(folder, 1280, 720, true)
    {
        EXPECT_TRUE(WaitForMenu());
        Tap("bottom/play");
        const HoldemGameManager& tables = *HoldemGameManager::Instance();
        const auto isSeated = [&] {
            const TablePtr table = tables.GetTableData(tables.currentTableNumber);
            return table && table->myPlayer();
        };
        if (!WaitFor(isSeated))
            throw std::runtime_error("there is no seat");
        // He watches: in his turn the table would call him back.
        GameClient::Instance()->SendPacket(Request::StandUpGame { .TableNumber = tables.currentTableNumber });
        Step(2);
        // The button lies beside the action control, so the search goes down from the current
        // space to that control and up to its parent. Space 1 must be current before a test
        // presses anything on the machine.
        finger.Tap(*GameSpaceManager::Instance()
                        ->currentSpaceItem()
                        ->Object()
                        .GetComponentBelow<ITableActionControl>()
                        ->Object()
                        .Parent()
                        ->FindPart("slot/button"));
        EXPECT_TRUE(WaitFor([] { return GameSpaceManager::Instance()->currentIndex() == 1; }));
        Step(1);
    }

    // The servers' word for it.
    uint64_t Bankroll() { return Servers.FindAccount(MyUserData::Instance()->playerUid())->Profile.Bankroll; }
    bool IsLoggedIn()
    {
        bool isLoggedIn = false;
        Servers.ForEachPlayer([&](Player&) { isLoggedIn = true; });
        return isLoggedIn;
    }
    static const Button& ButtonOf(const std::string& name)
    {
        return *SlotMachineManager::Instance()->slotMachine_Full_UI()->FindPart<Button>("mainUI/mainButtons/" + name);
    }
    void Press(const std::string& name) { finger.Tap(ButtonOf(name).Object()); }
    // Until the button is pressed again.
    void SpinOn()
    {
        // A second and a half is long enough to count as holding, which starts automatic play;
        // letting go doesn't end it.
        finger.Press(ScriptedFinger::PlaceOf(ButtonOf("slotButton").Object()));
        Step(1.5);
        finger.Release();
    }
    bool Spin(std::array<int, 3> stops)
    {
        // The servers must know the stops before the press sends the request that they answer.
        Servers.Play().StopReels(stops);
        Press("slotButton");
        return WaitFor(&IsReady);
    }

    ScriptedFinger finger;
};
} // namespace

TEST_F(SlotMachineTest, TheServersRowsComeToTheLineAtAnySpeed)
{
    HostSetup setup;
    setup.Folders.Data = folder;
    Stage stage(setup, 640, 360, "en", "");
    ASSERT_TRUE(stage.Show("slot"));
    stage.Running.Step(10);
    // The longer the frame, the further a reel turns in one step: at 1/7 of a second it could pass
    // its row between two frames and must still stop on it.
    for (const double frame : { 1.0 / 60, 1.0 / 25, 1.0 / 7 }) {
        const auto spin = [&](std::vector<uint32_t> rows) {
            SlotMachineManager::Instance()->PlaySlotMachine({ .RealReelNums = std::move(rows) });
            for (double time = 0; time < 20 && !IsReady(); time += frame)
                stage.Running.StepFrame(frame);
            EXPECT_TRUE(IsReady());
            return SymbolsOnLine();
        };
        EXPECT_THAT(spin({ 2, 32, 18 }), ElementsAre("1", "4", "0")) << frame;
        EXPECT_THAT(spin({ 4, 22, 30 }), ElementsAre("5", "7", "9")) << frame;
        EXPECT_THAT(spin({ 12, 1, 31 }), ElementsAre("1", "", "")) << frame;
    }
    // What the strip doesn't have would turn for ever.
    SlotMachineManager::Instance()->PlaySlotMachine({ .RealReelNums = { 2, 33, 4 } });
    // No frame has been stepped since, so the result must be refused at once, without leaving the
    // ready state.
    EXPECT_TRUE(IsReady());
}

TEST_F(SlotMachineTest, OnlyTheRowThatWonShines)
{
    HostSetup setup;
    setup.Folders.Data = folder;
    Stage stage(setup, 640, 360, "en", "");
    ASSERT_TRUE(stage.Show("slot"));
    stage.Running.Step(10);
    const Label& payout = *Game().Object().Parent()->FindPart<Label>("UI/fullUI/mainUI/scoreBoard/row5");
    const Colour atRest = payout.GetColour();
    for (const uint32_t row : { 5u, 99u }) { // the table has no row 99
        SlotMachineManager::Instance()->PlaySlotMachine(
            { .WinMoney = 5000, .RealReelNums = { 4, 28, 4 }, .PayTableIndex = row });
        // A different colour in a single frame is enough, because the label is back at rest once
        // the machine is ready and a look at the end would miss the shine.
        bool hasShone = false;
        for (int frame = 0; frame < 600 && !IsReady(); ++frame) {
            stage.Running.StepFrame(1.0 / 30);
            hasShone |= payout.GetColour() != atRest;
        }
        EXPECT_EQ(hasShone, row == 5);
        EXPECT_EQ(payout.GetColour(), atRest);
    }
}

TEST_F(SlotMachineTest, EverySpinIsPaidToTheChip)
{
    SlotPlayer player(folder);
    // The test's own account of the chips. The expectations below change it as they compare, so
    // each starts from the balance that the last one confirmed.
    uint64_t chips = player.Bankroll();
    EXPECT_TRUE(player.Spin({ 0, 0, 0 }));
    EXPECT_THAT(SymbolsOnLine(), ElementsAre("1", "1", "1"));
    player.Step(3);
    EXPECT_EQ(player.Bankroll(), chips += 1200 - 100);
    EXPECT_EQ(MyUserData::Instance()->bankroll(), chips);
    EXPECT_TRUE(player.FindText("$1,200"));

    // Another bet, and the highest one; a second press while the reels turn costs nothing.
    player.Press("betButton");
    // One press of betButton has raised the bet from 100 to 200, and these stops win nothing, so
    // the balance falls by the bare bet.
    EXPECT_TRUE(player.Spin({ 1, 2, 3 }));
    EXPECT_EQ(player.Bankroll(), chips -= 200);
    EXPECT_FALSE(player.FindText("$1,200")) << "the last win";
    // maxbetButton spins by itself, at 500, so the stops are set here and not through Spin.
    player.Servers.Play().StopReels({ 1, 2, 3 });
    player.Press("maxbetButton");
    player.Press("maxbetButton");
    player.Press("slotButton");
    EXPECT_TRUE(player.WaitFor(&IsReady));
    EXPECT_EQ(player.Bankroll(), chips -= 500);

    // Held, it spins until the next press; a finger that slips off places no bet.
    for (int i = 0; i < 4; ++i)
        player.Servers.Play().StopReels({ 1, 2, 3 });
    player.SpinOn();
    // Three automatic spins at 500 make 1500. The press then stops it, and ten idle seconds must
    // pass without a fourth bet.
    EXPECT_TRUE(player.WaitFor([&] { return player.Bankroll() == chips - 1500; }));
    player.Press("slotButton");
    EXPECT_TRUE(player.WaitFor(&IsReady));
    player.Step(10);
    EXPECT_EQ(player.Bankroll(), chips -= 1500);
    const Vector2 spin = ScriptedFinger::PlaceOf(player.ButtonOf("slotButton").Object());
    player.finger.Drag(spin, spin + Vector2 { 0, 300 });
    player.Step(1);
    EXPECT_TRUE(IsReady());
    EXPECT_EQ(player.Bankroll(), chips);

    // Each level begins with its own lowest bet.
    Game().minBet02Click();
    EXPECT_TRUE(player.Spin({ 1, 2, 3 }));
    EXPECT_EQ(player.Bankroll(), chips - 1000);
}

TEST_F(SlotMachineTest, WhoCannotSpinLearnsWhyAndMayTryAgain)
{
    SlotPlayer player(folder);
    const uint64_t uid = MyUserData::Instance()->playerUid();
    const auto bankroll = int64_t(player.Bankroll());
    // Leaves exactly 50, less than the lowest bet of 100. The balance was made signed first, as 50
    // minus a larger unsigned number would wrap round.
    player.Servers.ChangeBankroll(uid, 50 - bankroll);
    player.Step(1);
    player.Press("slotButton");
    EXPECT_TRUE(player.WaitFor([&] { return player.IsOpen(PopupType::BuyChipsGuide); }));
    player.PressBack();
    EXPECT_TRUE(player.ButtonOf("slotButton").IsEnabled());
    player.Servers.ChangeBankroll(uid, bankroll);

    // The answer is lost, and the connection with it.
    player.Servers.Game().Silence();
    // The press comes between the silence and the cut, so the bet is under way when the connection
    // goes and no answer can come.
    player.Press("slotButton");
    player.Servers.GoAway();
    player.Servers.ComeBack();
    EXPECT_TRUE(player.WaitFor([&] { return player.IsOpen(PopupType::MsgOk); }));
    // Whatever else is said on the way back, and the bonus for it, is read and closed.
    for (int i = 0; i < 60 && (!player.IsLoggedIn() || player.IsOpen(PopupType::None)); ++i) {
        // PopupType::None asks whether any popup is open. One is closed each second, for 60
        // seconds at the most.
        player.Step(1);
        if (player.IsOpen(PopupType::None))
            player.PressBack();
    }
    ASSERT_TRUE(player.IsLoggedIn());
    // Read afresh, since the 50 chips stayed on top of the restored balance and the way back may
    // have brought a bonus.
    const uint64_t chips = player.Bankroll();
    EXPECT_TRUE(player.Spin({ 1, 2, 3 }));
    EXPECT_EQ(player.Bankroll(), chips - 100);
}

TEST_F(SlotMachineTest, WhoPlaysAtATableIsNotDisturbedByTheMachine)
{
    SlotPlayer player(folder);
    for (int i = 0; i < 4; ++i)
        player.Servers.Play().StopReels({ 1, 2, 3 });
    // Who slides off the button doesn't want it.
    const Vector2 button = ScriptedFinger::PlaceOf(SlotPlayer::ButtonOf("slotButton").Object());
    player.finger.Press(button);
    // Too short for a hold, so the finger is off the button by the time automatic play would
    // start.
    player.Step(0.3);
    player.finger.MoveTo(button + Vector2 { 0, 200 });
    player.Step(1.5);
    player.finger.Release();
    player.Step(0.1);
    EXPECT_TRUE(player.FindText("Hold for auto") && IsReady());
    player.SpinOn();
    player.Step(0.1);
    EXPECT_TRUE(player.FindText("Tap to stop"));
    // He goes back to his table while the machine spins on. With 50 chips left it must end
    // automatic play by itself and say why only when he returns to it.
    player.PressBack();
    player.Step(2);
    player.Servers.ChangeBankroll(MyUserData::Instance()->playerUid(), 50 - int64_t(player.Bankroll()));
    EXPECT_TRUE(player.WaitFor([] { return Game().playModeTypeState == SlotPlayModeType::kSlotPlayManual; }));
    player.Step(2);
    EXPECT_FALSE(player.IsOpen(PopupType::None));
    GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, true);
    EXPECT_TRUE(player.WaitFor([&] { return player.IsOpen(PopupType::BuyChipsGuide); }));
    EXPECT_TRUE(player.FindText("Hold for auto"));
}

TEST_F(SlotMachineTest, EventsDontCoverThePayTable)
{
    SlotPlayer player(folder);
    const SceneObject& plate = *UIManager::Instance()->eventTimeWinLoseBonusUI->FindPart("timewinlosebonus");
    EXPECT_FALSE(plate.IsActive());
    player.PressBack();
    player.Step(2);
    EXPECT_TRUE(plate.IsActive());
    // No frame is stepped after this, so the plate has to go within Move itself and not when the
    // slide has ended.
    GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, true);
    EXPECT_FALSE(plate.IsActive()) << "while the pay table slides in";
}

TEST_F(SlotMachineTest, ATableThatNeedsHisChipsCallsHimBack)
{
    SlotPlayer player(folder);
    const uint32_t table = HoldemGameManager::Instance()->currentTableNumber;
    player.Servers.ForEachPlayer([&](Player& seated) {
        seated.Send(Notify::NeedRebuyin { table, seated.Account.Uid() });
    });
    player.Step(1);
    EXPECT_EQ(GameSpaceManager::Instance()->currentSpaceItem()->spaceLayer(), HoldemGameSpaceLayer::HoldemTable);
}
