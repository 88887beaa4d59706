/*
 * Checks which popups the local player's seat brings up and when they go away: the offer of chips
 * and the dealer's welcome. The fixture logs the player in and creates a table with its scene.
 * Each test then fills the shared snapshot, sends it through the dispatcher and lets time pass
 * before it counts the open popups.
 */
#include "base/scene/SceneFactory.h"
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/HoldemGameScene.h"
#include "table/model/TableNotices.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

namespace {
constexpr uint64_t kMe = 1001;

// The local player's seat at a table that is there already.
struct SeatNoticesTest : PopupTest {
    SeatNoticesTest()
    {
        SceneFactory::Register<HoldemGameScene>(SceneType::HoldemGame);
        LanguageManager::Instance()->Init("en");
        MyUserData::Instance()->UpdateLoginData({ .PlayerUid = kMe, .Bankroll = 50000 });
        HoldemGameManager::Instance()->Init();
        HoldemGameManager::Instance()->CreateTable({ 7,
                                                       std::make_shared<TableCondition>(Poker::Holdem,
                                                           GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, 1) },
            true);
    }
    // True for exactly one popup of the type, so a doubled one counts as a failure as well.
    bool IsOpen(PopupType type) const { return manager->GetOpenedCountAllTargets(type, false) == 1; }
    void Close(PopupType type) { manager->CloseAllPopupsWithAllTargets(type, true, true); }

    // Tests change this between sends. The table number must match the created table, since the
    // dispatcher's notifications carry nothing else that names it.
    Notify::HoldemTablePlayData data { .TableNumber = 7 };
};
} // namespace

TEST_F(SeatNoticesTest, WhoComesBackWithoutChipsIsOfferedSome)
{
    data.PlayersData.Add({ .PlayerUid = kMe, .SeatNumber = 2, .PlayerState = uint16_t(PlayerState::Standby) });
    const auto isOffered = [&] {
        GamePacketDispatcher_Notify::GameTablePlayData(data);
        Step(3);
        return IsOpen(PopupType::Buyin);
    };
    EXPECT_TRUE(isOffered()) << "the change of scenes closes what opens before its end";
    EXPECT_TRUE(isOffered()) << "it is still open";
    Close(PopupType::Buyin);
    EXPECT_TRUE(isOffered());
    (*data.PlayersData)[0].StackMoney = 500;
    EXPECT_FALSE(isOffered());
}

TEST_F(SeatNoticesTest, TheDealersWelcomeLiesOverNothingThatIsOpen)
{
    // The change of scenes has to be over first, because it closes popups that open before its
    // end.
    Step(3);
    data.TableRoundState = int16_t(GameRound::Betting);
    data.PlayersData.Add(
        { .PlayerUid = kMe, .SeatNumber = 2, .PlayerState = uint16_t(PlayerState::Wait), .StackMoney = 500 });
    for (int i = 0; i < 2; ++i) // he is told once, however often the table's state comes
        GamePacketDispatcher_Notify::GameTablePlayData(data);
    // The message box is open before the welcome's turn comes, so the welcome has to wait for it.
    ui->OpenPopupTable(HoldemGameManager::Instance()->GetTableCtrler(7)->tableUI(), RecordOf(PopupType::MsgOk));
    Step(3);
    EXPECT_FALSE(IsOpen(PopupType::DealerGuide));
    Close(PopupType::MsgOk);
    // Once the box is closed the welcome follows within a second, and three seconds later it has
    // gone without being closed by anyone.
    Step(1);
    EXPECT_TRUE(IsOpen(PopupType::DealerGuide));
    Step(3);
    EXPECT_FALSE(IsOpen(PopupType::DealerGuide));
}

TEST_F(SeatNoticesTest, TheOfferStaysWhenSomebodyElseBuysChips)
{
    data.PlayersData.Add({ .PlayerUid = kMe, .SeatNumber = 2, .PlayerState = uint16_t(PlayerState::Standby) });
    data.PlayersData.Add(
        { .PlayerUid = 5, .SeatNumber = 3, .PlayerState = uint16_t(PlayerState::Play), .StackMoney = 900 });
    GamePacketDispatcher_Notify::GameTablePlayData(data);
    Step(3);
    // Purchases by others arrive as the same notification as the player's own; only the seat and
    // the uid tell them apart.
    const auto buy = [](int32_t seat, uint64_t player) {
        GamePacketDispatcher_Notify::GameExchangePlayer(
            { .TableNumber = 7, .SeatNumber = seat, .PlayerUid = player, .StackMoney = 1500 });
    };
    buy(3, 5);
    Step(1);
    EXPECT_TRUE(IsOpen(PopupType::Buyin));
    // Now the chips are his, so the offer has served its purpose and closes.
    buy(2, kMe);
    Step(1);
    EXPECT_FALSE(IsOpen(PopupType::Buyin));
}
