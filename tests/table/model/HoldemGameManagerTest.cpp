/*
 * Tests how tables are joined, built, shown and left, and how server messages change the players
 * and reach the views. Each loaded table is a view that only records its events, and the scenes do
 * nothing but clear the tables' layer after a delay. Joining starts a build that needs several
 * frames, so a test steps the application before it uses a view. Messages go straight to a table's
 * controller, and the test compares the recorded events and the model afterwards.
 */
#include "table/model/HoldemGameManager.h"

#include "base/resource/IAssetRepository.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "base/text/Util.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "engine/core/ObjectTemplate.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableMessages.h"
#include "table/space/GameSpaceManager.h"
#include "tests/GameTest.h"

namespace {
constexpr uint64_t kMe = 1001;

// Notes the events instead of drawing them.
struct NotingTableUI : ITableUI {
    void Init(TablePtr table, HoldemMultiTableParam) override { _table = table; }
    // Takes two frames, so that a table can be left, or another joined, while its view is still
    // being built.
    Routine CreateTableUI() override
    {
        co_await NextFrame();
        co_await NextFrame();
    }
    TablePtr GetTableData() const override { return _table; }
    void HandleHoldemUIEvent(HoldemUIEvent event, const AnyValue& param) override
    {
        Events.push_back(event);
        Last = param;
        // The event carries the seat number as an int32_t and has to come before the player is
        // removed, since a view still needs his data to take him off the table.
        if (event == HoldemUIEvent::NET_LEAVE_PLAYER)
            EXPECT_TRUE(_table->GetPlayerDataBySeatNumber(*param.Get<int32_t>()));
    }
    void OnShow() override { IsShown = true; }
    void OnHide() override { IsShown = false; }

    // Hands over the events and empties the list, so that the next call returns only what came in
    // between. Last is kept.
    std::vector<HoldemUIEvent> Take() { return std::exchange(Events, {}); }
    std::vector<HoldemUIEvent> Events;
    AnyValue Last;
    bool IsShown = false;

private:
    TablePtr _table;
};

// Every table that is loaded is one of these.
struct NotingTables : Component, IAssetRepository {
    Asset<AssetObject> Load(const std::string&, const std::string&, AssetKind) override { return nullptr; }
    std::vector<Asset<AssetObject>> LoadAll(const std::string&, AssetKind) override { return {}; }
    Routine LoadAsync(std::string, std::string, AssetKind, AssetProgress, AssetLoaded onLoaded) override
    {
        onLoaded(ObjectTemplate::Read(IsBroken ? "<object/>" : "<object><NotingTableUI/></object>", "table.xml"));
        co_return;
    }
    bool IsBroken = false;
};

// Takes along what lies on the tables' layer.
struct StillScene : IScene {
    Routine OnUnload(SceneType left, SceneType) override
    {
        // The delay leaves time to join a new table while the old scene is still going. Whatever
        // lies on the layer when it ends is destroyed, including a view that was put there too
        // early.
        co_await NextFrame();
        co_await NextFrame();
        if (left == SceneType::HoldemGame)
            Util::DestroyAllChildren(*App::Get().FindObject("/holdemgame/game/holdemTable"));
    }
};

struct HoldemGameManagerTest : GameTest {
    HoldemGameManagerTest()
    {
        SceneFactory::Register<StillScene>(SceneType::HoldemGame);
        SceneFactory::Register<StillScene>(SceneType::MainMenu);
        app.ComponentTypes.Add<NotingTableUI>();
        GameScript::Create();
        // Both lines are needed: the first sends loading to the bundles, the second puts the
        // recording tables in their place.
        ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
        ResourceLoader::Instance()->bundles = &ResourceLoader::Instance()->Object().AddComponent<NotingTables>();
        app.LoadScene("init");
        Step(0.1f);
        Response::LoginHoldemGame login;
        login.PlayerUid = kMe;
        MyUserData::Instance()->UpdateLoginData(login);
        manager = HoldemGameManager::Instance();
        manager->Init();
    }
    void Join(uint32_t number, bool isRejoin = false) { manager->CreateTable({ number, Ring() }, isRejoin); }
    static std::shared_ptr<TableCondition> Ring()
    {
        return std::make_shared<TableCondition>(
            Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, 0);
    }
    // Needs a joined table whose view has been built, as neither pointer is checked. The cast
    // holds because the repository above delivers no other kind of view.
    NotingTableUI& View(uint32_t number)
    {
        return static_cast<NotingTableUI&>(*manager->GetTableCtrler(number)->tableUI());
    }
    static Struct::PlayerData Player(uint64_t uid, int32_t seat, uint64_t stack, uint64_t bet = 0)
    {
        Struct::PlayerData player;
        player.PlayerUid = uid;
        player.SeatNumber = seat;
        player.StackMoney = stack;
        player.BetMoney = bet;
        return player;
    }

    HoldemGameManager* manager;
};
using enum HoldemUIEvent;
} // namespace

TEST_F(HoldemGameManagerTest, BuildsViewsOneByOneAndRemovesThemFromTheStrip)
{
    std::vector<uint32_t> made, gone;
    manager->OnCreateTable.Add([&](uint32_t number) { made.push_back(number); });
    manager->OnDestroyTable.Add([&](uint32_t number) { gone.push_back(number); });
    Join(7);
    Join(8);
    Step(1.5f);
    EXPECT_EQ(made, (std::vector<uint32_t> { 7, 8 }));
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::HoldemGame);
    // The table that was built last is the one in view, and only that one has been told that it is
    // shown.
    EXPECT_EQ(manager->currentTableNumber, 8u);
    EXPECT_TRUE(View(8).IsShown);
    EXPECT_FALSE(View(7).IsShown);

    const Ref<ITableUI> left = &View(8);
    manager->DestroyTable(8);
    // The controller goes at once, but the view remains until the camera has left it. The
    // reference turns false when the view is destroyed, which is how the test sees both moments.
    EXPECT_FALSE(manager->GetTableCtrler(8));
    EXPECT_TRUE(left); // until the camera has moved away
    Step(1);
    EXPECT_FALSE(left);
    EXPECT_EQ(manager->currentTableNumber, 7u);
    EXPECT_EQ(manager->multiData().size(), 1u);
    manager->DestroyTable(7);
    EXPECT_TRUE(manager->multiData().empty());
    EXPECT_EQ(gone, (std::vector<uint32_t> { 8, 7 }));
    // Leaving the last table leads back to the menu.
    Step(0.1f);
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::MainMenu);
}

// Whoever is quick is at the next table before the last one's scene has gone.
TEST_F(HoldemGameManagerTest, ATableTakenBackWhileItIsBuiltLeavesRoomForTheNext)
{
    std::vector<uint32_t> made;
    manager->OnCreateTable.Add([&](uint32_t number) { made.push_back(number); });
    const auto built = [&] { return std::exchange(made, {}); };
    const SceneObject& layer = *app.FindObject("/holdemgame/game/holdemTable");

    // With 0 frames the first table is taken back before its build has had a frame, with 1 while
    // it is under way. In both cases it must never be announced, and the second table must still
    // get its turn.
    for (const int frames : { 0, 1 }) {
        Join(7);
        for (int i = 0; i < frames; ++i)
            app.StepFrame();
        Join(8);
        manager->DestroyTable(7);
        Step(1);
        EXPECT_EQ(built(), std::vector<uint32_t> { 8 }) << frames;
        EXPECT_EQ(manager->currentTableNumber, 8u);
        EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::HoldemGame);
        EXPECT_EQ(layer.Children().size(), 1u) << "what was built of the other is gone";

        manager->DestroyTable(8);
        EXPECT_EQ(manager->currentTableNumber, HoldemConst::INVALID_TABLE_NUMBER);
        // Joins under the same number before a single frame has passed, while the game scene is
        // due to be left. A view built before that scene's OnUnload has finished would be
        // destroyed with the layer's children.
        Join(8);
        Step(1);
        EXPECT_EQ(built(), std::vector<uint32_t> { 8 });
        EXPECT_TRUE(manager->GetTableCtrler(8)->tableUI()) << "the last scene didn't take it along";
        manager->DestroyTable(8);
        Step(1);
        EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::MainMenu);
        EXPECT_EQ(layer.Children().size(), 0u);
        // The controllers are components of the manager's object, so one that outlived its table
        // would pile up there.
        EXPECT_THAT(manager->Object().GetComponents<HoldemTableCtrler>(), testing::IsEmpty());
    }
}

TEST_F(HoldemGameManagerTest, ATableThatCannotBeSeenIsLeft)
{
    NotingTables& files = *ResourceLoader::Instance()->Object().GetComponent<NotingTables>();
    // The view can't be made, so the manager has to drop the table by itself. The join that
    // follows shows that the failure doesn't hold up later builds.
    files.IsBroken = true;
    Join(7);
    Step(0.5f);
    EXPECT_FALSE(manager->GetTableCtrler(7));
    files.IsBroken = false;
    Join(8);
    Step(0.5f);
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::HoldemGame);
    EXPECT_EQ(manager->currentTableNumber, 8u);
}

TEST_F(HoldemGameManagerTest, TheCameraFindsATableThatStays)
{
    // Each case names the tables to leave, in order, and the one that stays. No frame passes
    // between the two removals, so the table the camera would turn to after the first may be gone
    // as well: with 8 and then 7 removed, it has to end at 9.
    for (const auto& [left, stays] : { std::pair(std::vector { 8u, 7u }, 9u), { { 8, 9 }, 7 }, { { 7, 9 }, 8 } }) {
        for (const uint32_t number : { 7u, 8u, 9u })
            Join(number);
        Step(2);
        GameSpaceManager::Instance()->Move(1, false);
        for (const uint32_t number : left)
            manager->DestroyTable(number);
        Step(1);
        EXPECT_EQ(manager->currentTableNumber, stays);
        EXPECT_EQ(GameSpaceManager::Instance()->count(), 1);
        EXPECT_TRUE(View(stays).IsShown);
        // Leaves no table behind, so that the next case can join the same three numbers.
        manager->DestroyTable(stays);
        Step(0.1f);
    }
}

TEST_F(HoldemGameManagerTest, ASnapshotSeatsEverybodyAnew)
{
    Join(7);
    Notify::HoldemTablePlayData snapshot;
    snapshot.PlayersData.Add(Player(kMe, 2, 500));
    snapshot.PlayersData.Add(Player(5, 4, 800));
    HoldemTableCtrler* const table = manager->GetTableCtrler(7);
    // The model takes the snapshot without a view. Once the view is built, the first event it gets
    // is the one to draw the whole state.
    table->UpdateTablePlayData(snapshot); // before the view is there
    Step(0.5f);
    EXPECT_EQ(View(7).Events[0], SYNC_TABLE_DATA);
    EXPECT_TRUE(table->GetTableData()->myPlayer());

    View(7).Take();
    Notify::HoldemTablePlayData next;
    next.PlayersData.Add(Player(kMe, 2, 450, 50)); // brought up to date
    next.PlayersData.Add(Player(6, 4, 900)); // in another's seat
    table->UpdateTablePlayData(next);
    // Only the change in seat 4 causes a leave and a join. The player in seat 2 is in both
    // snapshots, so his stack and bet are updated in place.
    EXPECT_EQ(View(7).Take(),
        (std::vector { NET_LEAVE_PLAYER, NET_JOIN_PLAYER, NET_UPDATE_HIGHEST_BET_AMOUNT, SYNC_TABLE_DATA }));
    EXPECT_EQ(table->GetTableData()->myPlayer()->money().betMoney, 50u);
    EXPECT_FALSE(table->GetTableData()->GetPlayerData(5));

    Notify::HoldemTablePlayData odd;
    // Five seats are numbered 0 to 4. Player 7 gets seat 4, so 8 comes too late for it; -1 and 5
    // are no seats; and the second entry for 7 is ignored because he already sits.
    for (const auto& [uid, seat] : { std::pair(7u, 4), { 8u, 4 }, { 9u, -1 }, { 9u, 5 }, { 7u, 1 } })
        odd.PlayersData.Add(Player(uid, seat, 900));
    odd.PlayersData.Add(Player(kMe, 0, 450)); // he has changed his seat
    table->UpdateTablePlayData(odd);
    std::map<int32_t, uint64_t> seats;
    for (const PlayerPtr& player : table->GetTableData()->players())
        seats[player->info().seatNumber] = player->info().playerUid;
    // Player 6 is gone too, as the new snapshot doesn't mention him.
    EXPECT_EQ(seats, (std::map<int32_t, uint64_t> { { 4, 7 }, { 0, kMe } }));
    EXPECT_EQ(table->GetTableData()->myPlayer()->info().seatNumber, 0);
}

TEST_F(HoldemGameManagerTest, WhoSitsDownElsewhereLeavesHisSeat)
{
    Join(7);
    Step(0.5f);
    HoldemTableCtrler* const table = manager->GetTableCtrler(7);
    // Sends one join and returns who sits where afterwards, by seat number, so that each step can
    // be compared with the whole table.
    const auto join = [&](uint64_t uid, int32_t seat) {
        Notify::GameJoinPlayer message;
        message.JoinPlayer = Player(uid, seat, 1000);
        table->JoinPlayer(message);
        std::map<int32_t, uint64_t> seats;
        for (const PlayerPtr& player : table->GetTableData()->players())
            seats[player->info().seatNumber] = player->info().playerUid;
        return seats;
    };
    using Seats = std::map<int32_t, uint64_t>;
    EXPECT_EQ(join(kMe, 1), (Seats { { 1, kMe } }));
    EXPECT_EQ(join(5, 2), (Seats { { 1, kMe }, { 2, 5 } }));
    // The refused move must not cost him the seat he has: he stays in seat 1.
    EXPECT_EQ(join(kMe, 2), (Seats { { 1, kMe }, { 2, 5 } })) << "that one is taken";
    View(7).Take();
    EXPECT_EQ(join(kMe, 3), (Seats { { 3, kMe }, { 2, 5 } }));
    // A move is told as a leave and a join, so the view needs no event of its own for it.
    EXPECT_EQ(View(7).Take(), (std::vector { NET_LEAVE_PLAYER, NET_JOIN_PLAYER }));
    EXPECT_EQ(table->GetTableData()->myPlayer()->info().seatNumber, 3);
}

TEST_F(HoldemGameManagerTest, TellsWhatAnActionAddedAndPaysTheWinners)
{
    Join(7);
    Step(0.5f);
    HoldemTableCtrler* const table = manager->GetTableCtrler(7);
    Notify::GameJoinPlayer join;
    join.JoinPlayer = Player(5, 1, 1000, 200);
    table->JoinPlayer(join);
    View(7).Take();

    Notify::GameFinishBettingPlayer raise;
    raise.PlayerUid = 5;
    raise.BetAction = uint16_t(GameAction::Raise);
    // The message gives the whole bet, not what was added. He had 200 in already, so this action
    // adds 600 - 200 = 400, and his stack falls from 1,000 to 600.
    raise.BetMoney = 600;
    raise.RemainStackMoney = 600;
    raise.HighestBetMoney = 600;
    table->Betting(raise);
    // The highest bet is told first, so it is already up to date when the view handles the action.
    // The action's data is therefore the last parameter recorded.
    EXPECT_EQ(View(7).Take(), (std::vector { NET_UPDATE_HIGHEST_BET_AMOUNT, NET_BETTING }));
    const BettingData* const data = View(7).Last.Get<BettingData>();
    ASSERT_TRUE(data);
    EXPECT_EQ(data->betMoneyThisTime, 400u);
    EXPECT_EQ(data->player->money().stackMoney, 600u);

    Notify::GameRoundResult result;
    // An entry for an empty seat is skipped, so two results reach the view and not three.
    result.RoundResult.Add().SeatNumber = 3; // nobody sits there
    for (const uint64_t pot : { 700, 300 }) {
        auto& won = result.RoundResult.Add();
        won.SeatNumber = 1;
        won.PotMoney = pot;
    }
    table->NotifyRoundResult(result);
    EXPECT_EQ(View(7).Last.Get<std::vector<PlayerResultData>>()->size(), 2u);
    // Both pots go to the same player and are added up: 600 + 700 + 300 = 1,600.
    EXPECT_EQ(table->GetTableData()->GetPlayerData(5)->money().stackMoney, 1600u);
}

TEST_F(HoldemGameManagerTest, EveryTableHearsOfATurnAtOneOfThem)
{
    Join(7);
    Join(8);
    Step(1.5f);
    View(7).Take();
    View(8).Take();
    manager->UpdateMultiTableBetting(8, true, 2, 12);
    // A turn at a table that isn't joined is dropped: the views get one event each, not two, and
    // no data is kept for table 9.
    manager->UpdateMultiTableBetting(9, true, 2, 12); // not joined
    for (const uint32_t number : { 7u, 8u })
        EXPECT_EQ(View(number).Take(), (std::vector { NET_UPDATE_MULTI_TABLE_BETTING }));
    MultiTableData data;
    EXPECT_TRUE(manager->TryGetMultiData(8, data) && data.isBetting);
    EXPECT_FALSE(manager->TryGetMultiData(9, data));
    manager->OnPause(true);
    EXPECT_EQ(View(7).Take(), (std::vector { LOCK_UPDATE_UI }));
}

TEST_F(HoldemGameManagerTest, FindsTheStakeForABankroll)
{
    // The levels are out of order on purpose of the check: level 0 stands second here, yet its
    // place is expected to be 0, so places count in rising order of the levels.
    std::vector<int32_t> levels { 2, 0, 1 }; // 100 to 1,000; 500 to 5,000; 2,000 to 20,000
    int32_t place = 0;
    // A bankroll has to reach the middle of a stake's range, and the highest such stake is taken.
    // The middles are 550, 2,750 and 11,000, so 549 fits none and gives -1 for both results, while
    // 3,000 gives level 1.
    const std::pair<uint64_t, int32_t> cases[] = { { 549, -1 }, { 550, 0 }, { 3000, 1 }, { 11000, 2 } };
    for (const auto& [bankroll, level] : cases) {
        EXPECT_EQ(HoldemGameManager::FindSuitableBuyinIdxOfRing(bankroll, levels, place), level) << bankroll;
        EXPECT_EQ(place, level);
    }
}
