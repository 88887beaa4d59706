/*
 * Checks when the local player is offered chips on returning to a table. The same table snapshot
 * is sent again and again through the dispatcher, and the number of open offers is counted after
 * each.
 */
#include "base/scene/SceneFactory.h"
#include "client/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/HoldemGameScene.h"
#include "table/model/TableNotices.h"
#include "tests/ui/PopupTest.h"

TEST_F(PopupTest, WhoComesBackWithoutChipsIsOfferedSome)
{
    static constexpr uint64_t kMe = 1001;
    SceneFactory::Register<HoldemGameScene>(SceneType::HoldemGame);
    LanguageManager::Instance()->Init("en");
    MyUserData::Instance()->UpdateLoginData({ .PlayerUid = kMe, .Bankroll = 50000 });
    HoldemGameManager::Instance()->Init();
    HoldemGameManager::Instance()->CreateTable({ 7,
                                                   std::make_shared<TableCondition>(Poker::Holdem, GameRule::RingGame,
                                                       GameSpeed::Fast, GamePlayers::Five, 1) },
        true);

    Notify::HoldemTablePlayData data { .TableNumber = 7 };
    // No StackMoney is given, so he sits there without chips until the last step sets 500.
    data.PlayersData.Add({ .PlayerUid = kMe, .SeatNumber = 2, .PlayerState = uint16_t(PlayerState::Standby) });
    const auto isOffered = [&] {
        GamePacketDispatcher_Notify::GameTablePlayData(data);
        Step(3);
        // Exactly one must be open: a repeated snapshot that stacked a second offer on the first
        // would fail here too.
        return manager->GetOpenedCountAllTargets(PopupType::Buyin, false) == 1;
    };
    EXPECT_TRUE(isOffered()) << "the change of scenes closes what opens before its end";
    EXPECT_TRUE(isOffered()) << "it is still open";
    manager->CloseAllPopupsWithAllTargets(PopupType::Buyin, true, true);
    EXPECT_TRUE(isOffered());
    (*data.PlayersData)[0].StackMoney = 500;
    // The offer from the step before was still open, so chips in the stack must also close it.
    EXPECT_FALSE(isOffered());
}
