/*
 * Tests the table's view together with the model and the controller behind it. The fixture builds
 * a table and fills it from a snapshot; the tests then send it notifications as the server would,
 * let time pass with Step and read labels, sprites and positions by their paths. Model changes are
 * immediate, while the view follows with animations, so many tests hang on how long they step
 * between two messages. Several also lock the view, which then stands still while the model goes
 * on, and check what is drawn when it is unlocked.
 */
#include "table/view/TableUI.h"

#include <set>

#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Toggle.h"
#include "engine/view/TouchMute.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "social/FriendListData.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/model/TableNotices.h"
#include "table/space/GameSpaceManager.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableHandResult.h"
#include "tests/GameTest.h"

namespace {
constexpr uint64_t kMe = 1001;

// Registered for both scene types, so that a change of scene adds nothing of its own to what the
// tests look at.
struct StillScene : IScene { };

// A table of five with the local player on seat 0 and three others, a hand at the flop.
struct TableUITest : GameTest {
    TableUITest()
    {
        SceneFactory::Register<StillScene>(SceneType::HoldemGame);
        SceneFactory::Register<StillScene>(SceneType::MainMenu);
        GameScript::Create();
        LanguageManager::Instance()->Init("en");
        app.LoadScene("init");
        Step(0.1f);
        // The login comes before the first snapshot, so that the seat with this uid can be
        // recognised as the local player's.
        Response::LoginHoldemGame login;
        login.PlayerUid = kMe;
        MyUserData::Instance()->UpdateLoginData(login);
        HoldemGameManager::Instance()->Init();
        HoldemGameManager::Instance()->CreateTable({ 7,
                                                       std::make_shared<TableCondition>(Poker::Holdem,
                                                           GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, 1) },
            false);
        table = HoldemGameManager::Instance()->GetTableCtrler(7);
        snapshot.TableRoundState = int16_t(GameRound::Betting);
        snapshot.TableBettingRoundState = int16_t(GameBettingRound::Flop);
        snapshot.TableCommunityCards = "Ah Kd 7c";
        snapshot.TablePotAmountMoney = 1500;
        for (int i = 0; i < 4; ++i) {
            Struct::PlayerData& player = snapshot.PlayersData.Add();
            // Apart from the local player, uid and seat number are the same, 1 to 3, and tests use
            // one for the other. Seat 4 stays free.
            player.PlayerUid = i == 0 ? kMe : uint64_t(i);
            player.SeatNumber = i;
            player.AccountName = "Player " + std::to_string(i);
            player.StackMoney = 1'234'567;
            player.PlayerState = uint16_t(PlayerState::Play);
            player.PlayState = uint16_t(PlayerPlayState::Play);
        }
        (*snapshot.PlayersData)[0].PocketCards = "As 2d";
        table->UpdateTablePlayData(snapshot);
        Step(1);
        // Fetched only after a second has passed, because the view is made by a routine that runs
        // over frames.
        view = static_cast<TableUI*>(table->tableUI());
    }
    // In a view that is made now.
    void Reopen()
    {
        HoldemGameManager* const tables = HoldemGameManager::Instance();
        // The new view hangs under the old one's parent, so that the paths in Shown can be
        // compared between the two. The routine needs time to finish before InitTableUI may use
        // its result.
        table->StartRoutine(table->CreateTableUI({ tables, tables }, view->Object().Parent()));
        Step(1);
        table->InitTableUI();
        Step(1);
        // The member has to be set again, or every later lookup would still go to the old view.
        view = static_cast<TableUI*>(table->tableUI());
    }
    // Each text and picture that isn't hidden, with its place.
    std::multiset<std::string> Shown() const
    {
        // A multiset keeps equal entries apart and sorts them, so a doubled picture is noticed
        // while the order of the components doesn't matter.
        std::multiset<std::string> shown;
        for (const Label* const label : view->Object().GetComponentsBelow<Label>())
            shown.insert(label->Object().Path() + ": " + label->Text());
        for (const Sprite* const sprite : view->Object().GetComponentsBelow<Sprite>())
            shown.insert(sprite->Object().Path() + ": " + sprite->SpriteName());
        return shown;
    }
    std::string TextOf(const char* path) { return view->Object().FindPart<Label>(path)->Text(); }

    Notify::HoldemTablePlayData snapshot;
    HoldemTableCtrler* table;
    TableUI* view;
};
} // namespace

TEST_F(TableUITest, DrawsWhatTheModelHolds)
{
    // The cast in the fixture keeps a null pointer null, so a view that wasn't made in time stops
    // the test here.
    ASSERT_TRUE(view);
    EXPECT_EQ(TextOf("table/players/player_1/player_frame/frame/name"), "Player 1");
    EXPECT_EQ(TextOf("table/players/player_1/player_frame/frame/chip"), "$1.2M");
    EXPECT_EQ(TextOf("table/pot/amount"), "$1.5K");
    EXPECT_EQ(view->GetPlayerUI(0)->uiIndex(), 2); // the local player sits in front
    // With seat 0 drawn at place 2 of five, the others shift by two and wrap: 4 + 2 - 5 = 1.
    EXPECT_EQ(view->GetPlayerUI(4)->uiIndex(), 1);
    EXPECT_EQ(TextOf("table/hand_hint/hint"), "Pair");
    // Only uid 1 becomes a friend. The emblem has to appear without a new snapshot, and seat 2
    // must stay without one.
    FriendListData::Instance()->addFriend({ .FriendUniqueID = 1 });
    for (const int seat : { 1, 2 })
        EXPECT_EQ(view->GetPlayerUI(seat)->playerFrame()->FindPart("frame/friendEmblem")->IsActive(), seat == 1);
}

// As when a table opens before the server has told who sits there.
TEST_F(TableUITest, SeatsThatFillAtOnceSoundLikeOne)
{
    Notify::HoldemTablePlayData empty = snapshot;
    empty.PlayersData->clear();
    table->UpdateTablePlayData(empty);
    // Gives the sounds of the first filling time to end, so that the count below belongs to the
    // second.
    Step(2);
    table->UpdateTablePlayData(snapshot);
    // Four seats are filled by one snapshot, yet one source plays the clip. A source may have no
    // clip, hence the check before its name is read.
    EXPECT_EQ(std::ranges::count_if(SoundManager::Get().Playing(),
                  [](const SoundSource* sound) { return sound->Clip && sound->Clip->Name() == "sit"; }),
        1);
}

TEST_F(TableUITest, TheDealerButtonTurnsWithTheSeats)
{
    const SceneObject& button = *view->Object().FindPart("table/dealerbtn");
    // Tells the table who deals and returns where the button rests after its move.
    const auto placeAt = [&](int32_t dealer) {
        table->ChangeTablePosition({ .TableNumber = 7, .TablePosition = { .Dealer = dealer } });
        Step(2);
        return button.LocalPosition();
    };
    placeAt(2);
    // Sitting down again on seat 4 turns the table: seat 2 was drawn two places after the player
    // and is now two places before him, so the button must move without a message about the
    // dealer.
    table->LeavePlayer({ .PlayerUid = kMe });
    Notify::GameJoinPlayer join;
    join.JoinPlayer.PlayerUid = kMe;
    join.JoinPlayer.SeatNumber = 4;
    table->JoinPlayer(join);
    Step(2);
    const Vector3 turned = button.LocalPosition();
    // Naming the same dealer again must not move the button, which shows that it had already
    // turned to the right place.
    EXPECT_LT((placeAt(2) - turned).Length(), 1);
}

TEST_F(TableUITest, AChangedStackRisesOverItsSeat)
{
    const auto shown = [this] {
        std::vector<std::string> texts;
        for (const PlayerPopText* text : view->Object().GetComponentsBelow<PlayerPopText>())
            texts.push_back(text->Object().GetComponent<Label>()->Text());
        return texts;
    };
    // The seat had 10,000 before, so 15,000 afterwards rises as +$5K and 9,500 as -$500.
    const auto exchange = [this](int32_t seat, uint64_t after) {
        view->HandleHoldemUIEvent(HoldemUIEvent::NET_EXCHANGE_MONEY, ExchangeMoneyData { seat, 10'000, after });
    };
    exchange(1, 15'000);
    exchange(2, 9'500);
    exchange(4, 9'500); // nobody sits there
    EXPECT_THAT(shown(), testing::UnorderedElementsAre("+$5K", "-$500"));
    Step(3.1f);
    EXPECT_THAT(shown(), testing::IsEmpty());

    view->OpenPlayerPopText(0, Colour { 1, 1, 1, 1 }, "Top 72%", 3);
    Step(1);
    // A seat carries one text at a time: the new one replaces the first, which had two seconds
    // left. It then lives for its own 1.5 seconds, not for the rest of the other's three.
    view->OpenPlayerPopText(0, Colour { 1, 1, 1, 1 }, "Call", 1.5f);
    EXPECT_THAT(shown(), testing::ElementsAre("Call"));
    Step(1.6f);
    EXPECT_THAT(shown(), testing::IsEmpty());
}

// All seats have turned since they were made, so that the local player sits in front.
TEST_F(TableUITest, CardsOpenTowardTheMiddleOfTheTable)
{
    // Starts at 1 because the local player sits in the middle, where no side is nearer to it.
    for (size_t seat = 1; seat < 4; ++seat)
        (*snapshot.PlayersData)[seat].PocketCards = "Kh 3c";
    table->UpdateTablePlayData(snapshot);
    const float middle = view->Object().FindPart("table/pot")->Position().X;
    for (int seat = 1; seat < 4; ++seat) {
        view->GetPlayerUI(seat)->OpenPocketCard(false);
        const SceneObject& frame = view->GetPlayerUI(seat)->playerFrame()->Object();
        // The first card must lie closer to the pot, measured sideways, than the frame it belongs
        // to. Distances are used because seats lie on both sides.
        EXPECT_LT(std::abs(frame.FindPart("card/p1")->Position().X - middle), std::abs(frame.Position().X - middle));
    }
}

TEST_F(TableUITest, WhoCameAndWentUnseenIsDrawnAnew)
{
    // While locked, the model takes the changes and the view hears nothing of them.
    table->LockUpdateUI();
    table->LeavePlayer({ .PlayerUid = kMe });
    table->LeavePlayer({ .PlayerUid = 1 });
    Notify::GameJoinPlayer next;
    // Seat 1 is taken before and after, so looking only at whether somebody sits there would leave
    // the old name in place.
    next.JoinPlayer = { .PlayerUid = 9, .SeatNumber = 1, .AccountName = "Player 9", .StackMoney = 500 };
    table->JoinPlayer(next);
    table->UnlockUpdateUI();
    EXPECT_FALSE(view->GetPlayerUI(0)->IsOccupied());
    EXPECT_EQ(TextOf("table/players/player_1/player_frame/frame/name"), "Player 9");
    EXPECT_TRUE(view->GetPlayerUI(2)->IsOccupied());
}

TEST_F(TableUITest, AfterAPauseItGoesOnWithoutAnAnswer)
{
    const auto rise = [this](uint64_t stack) {
        table->ExchangeStackPlayer({ .SeatNumber = 1, .PlayerUid = 1, .StackMoney = stack });
        Step(1);
        return TextOf("table/players/player_1/player_frame/frame/chip");
    };
    table->LockUpdateUI();
    // Starts a wait for the server's answer. One second later the old stack is still shown; after
    // five more the view has unlocked by itself.
    table->RequestUnlockUpdateUI();
    EXPECT_EQ(rise(500), "$1.2M");
    Step(5);
    EXPECT_EQ(rise(600), "$600");

    // An answer ends the waiting: a later pause isn't cut short by it.
    table->LockUpdateUI();
    table->RequestUnlockUpdateUI();
    // This answer draws the $600 and has to cancel the wait. If the wait went on, it would end the
    // second pause as well, and $700 would show below.
    table->UnlockUpdateUI();
    table->LockUpdateUI();
    Step(5);
    EXPECT_EQ(rise(700), "$600");
}

// It shows the past until it is drawn anew: "Call $200" may mean another amount by then.
TEST_F(TableUITest, AfterAPauseHeActsOnlyInAPresentTurn)
{
    // The action buttons lie under "active"; a touch mute on it means that they can be seen but
    // not pressed.
    const auto canAct = [this] {
        Step(1);
        return !TouchMute::IsOn(*view->Object().GetComponentBelow<ITableActionControl>()->FindPart("active"));
    };
    // Ten seconds outlast all the steps of this test, so the turn never ends by its clock.
    const Notify::GameStartBettingPlayer turn { .TableNumber = 7,
        .CurrentBettingSeatNumber = 0,
        .CurrentBettingRemainingMillisec = 10'000,
        .BettingLimitMillisec = 10'000,
        .HighestBetMoney = 200 };
    table->BeginBetting(turn);
    EXPECT_TRUE(canAct());
    table->LockUpdateUI();
    EXPECT_FALSE(canAct());
    table->UnlockUpdateUI();
    EXPECT_TRUE(canAct());

    table->LockUpdateUI();
    // He acts while the view stands still. Unlocking must read from the model that his turn is
    // over, not bring back the buttons it had before.
    table->Betting({ .PlayerUid = kMe, .BetAction = uint16_t(GameAction::Call), .BetMoney = 200 });
    table->UnlockUpdateUI();
    EXPECT_FALSE(canAct()) << "he has acted";
}

TEST_F(TableUITest, WhoHasBeenDealtCardsSeesThemWhateverHisStateIsCalled)
{
    (*snapshot.PlayersData)[0].PlayerState = 17;
    // Whichever play state comes with it, the odd player state must not hide the cards: that he
    // was dealt some decides.
    for (const PlayerPlayState play : { PlayerPlayState::Play, PlayerPlayState::None }) {
        (*snapshot.PlayersData)[0].PlayState = uint16_t(play);
        table->UpdateTablePlayData(snapshot);
        EXPECT_TRUE(view->GetPlayerUI(0)->playerFrame()->Object().FindPart("card/p1")->IsActiveInScene());
        EXPECT_EQ(TextOf("table/hand_hint/hint"), "Pair");
    }
}

TEST_F(TableUITest, OfAGameWithoutANameTheBlindsAreShown)
{
    // A second table stands beside table 7 with its own controller and view. Its rule is a number
    // outside the named ones, so the blinds, $50/$100, take the place of the title.
    HoldemGameManager::Instance()->CreateTable(
        { 8, std::make_shared<TableCondition>(Poker::Holdem, GameRule(7), GameSpeed::Fast, GamePlayers::Five, 1) },
        false);
    Step(1);
    HoldemTableCtrler& other = *HoldemGameManager::Instance()->GetTableCtrler(8);
    other.ChangeTableBlindMoney({ .TableBlindMoney = { 50, 100 } });
    EXPECT_EQ(other.tableUI()->Object().FindPart<Label>("table/layer_info")->Text(), "$50/$100");
}

TEST_F(TableUITest, OnlyWhoStandsIsInvitedToSit)
{
    // The place for a free seat is shown to everybody, but the invitation inside it only while the
    // local player has no seat.
    const auto isInvited = [this] { return view->GetPlayerUI(4)->Object().FindPart("empty/sit")->IsActive(); };
    EXPECT_TRUE(view->GetPlayerUI(4)->Object().FindPart("empty")->IsActive());
    EXPECT_FALSE(isInvited());
    table->LeavePlayer({ .PlayerUid = kMe });
    EXPECT_TRUE(isInvited());
    // His old seat must stay at the front after he leaves; the table doesn't turn back.
    const Vector3 place = view->GetPlayerUI(0)->Object().FindPart("empty")->Position();
    EXPECT_NEAR(view->Object().ToLocal(place).X, 0, 1) << "in the middle, as his photo was";
}

TEST_F(TableUITest, WhoStandsUpTakesHisHandsNameAndMarksAlong)
{
    // The first community card is the ace that pairs with his own, so it carries a mark as long as
    // his hand is named.
    const SceneObject &name = *view->Object().FindPart("table/hand_hint"),
                      &mark = *view->Object().FindPart("table/commcards/c1/focus");
    EXPECT_TRUE(name.IsActive() && mark.IsActive()) << "his pair";
    table->LeavePlayer({ .PlayerUid = kMe });
    Step(0.5f);
    EXPECT_FALSE(name.IsActive());
    EXPECT_FALSE(mark.IsActive());
}

// Servers count it among the straight flushes.
TEST_F(TableUITest, ARoyalFlushHasItsName)
{
    snapshot.TableCommunityCards = "Ah Kh Qh 2s 3s";
    (*snapshot.PlayersData)[0].PocketCards = "Th Jh";
    table->UpdateTablePlayData(snapshot);
    Step(1);
    EXPECT_EQ(TextOf("table/hand_hint/hint"), "Royal flush");
    // The type sent is a straight flush each time, so the cards have to decide: ace down to ten
    // gets its own name, king high doesn't, and without cards the type sent is all there is to go
    // by.
    for (const auto& [cards, name] : std::initializer_list<std::pair<const char*, const char*>> {
             { "Ah Kh Qh Jh Th", "Royal flush" }, { "Kh Qh Jh Th 9h", "Straight flush" }, { "", "Straight flush" } }) {
        Notify::GameRoundResult result;
        result.RoundResult.Add({ .SeatNumber = 1,
            .Ranking = 1,
            .HandType = int16_t(HandType::StraightFlush),
            .PotMoney = 1500,
            .Combinations = cards });
        table->NotifyRoundResult(result);
        Step(1);
        EXPECT_EQ(TextOf("table/hand_result/player"), name);
    }
}

// They would cover cards, and write lines into the play log that look like another player's.
TEST_F(TableUITest, NamesAndWordsStayOnTheirLine)
{
    (*snapshot.PlayersData)[1].PlayerUid = 9;
    (*snapshot.PlayersData)[1].AccountName = "Eve\n[Ann] Fold\u202e";
    // The line break becomes a space and the character that reverses the direction of text is
    // dropped. The uid changes along with the name, so somebody new sits on seat 1, and the chat
    // message below finds him by it.
    table->UpdateTablePlayData(snapshot);
    EXPECT_EQ(TextOf("table/players/player_1/player_frame/frame/name"), "Eve [Ann] Fold");
    MyUserData::Instance()->UpdataAccountName("Ann\nof the long, long name"); // the social network's
    const SceneObject& mine = view->GetPlayerUI(0)->playerFrame()->Object();
    // Twenty characters remain, counting the space that replaced the line break.
    EXPECT_EQ(mine.FindPart<Label>("frame/name")->Text(), "Ann of the long, lon");
    table->ChatMessage({ .UniqueID = 9, .Message = "Hi\n" + std::string(200, 'o') });
    // Words are cut at 100 characters: three for "Hi " and 97 of the 200 letters.
    EXPECT_EQ(
        TextOf("table/players/player_1/player_frame/chatmessage/tooltip/messagelabel"), "Hi " + std::string(97, 'o'));
}

TEST_F(TableUITest, WordsKeepOffTheDealerAndTheButtonsAbove)
{
    int above = 0;
    for (const uint64_t uid : { 1, 2, 3 }) {
        table->ChatMessage(
            { .UniqueID = uid, .Message = "I would never have guessed that you held two aces there, well done" });
        const PlayerUI& seat = *view->GetPlayerUI(int(uid));
        const Sprite& bubble = *seat.Object().FindPart<Sprite>("player_frame/chatmessage/tooltip/back");
        // In the view's own coordinates X is 0 in the middle, so its absolute value is the
        // distance to either side.
        const Vector3 middle = view->Object().ToLocal(bubble.Object().Position());
        const float halfWidth = float(bubble.Width()) / 2, top = middle.Y + float(bubble.Height()) / 2;
        EXPECT_LE(top, 320) << uid;
        // Only bubbles that reach this high can meet the dealer or the buttons. They must fit
        // between the two, 53 to 410 from the middle.
        if (top > 250) {
            ++above;
            EXPECT_GT(std::abs(middle.X) - halfWidth, 53) << uid << " covers the dealer";
            EXPECT_LT(std::abs(middle.X) + halfWidth, 410) << uid << " lies below a button";
        }
        EXPECT_LE(std::abs(middle.X) + halfWidth, 481) << uid << " lies below the free chips";
    }
    // Without a bubble that reaches so high, the checks inside the condition would have passed
    // without ever running.
    EXPECT_GT(above, 0);
    Step(4);
    EXPECT_FALSE(view->GetPlayerUI(1)->FindPart("player_frame/chatmessage/tooltip")->IsActive());
}

TEST_F(TableUITest, EverySeatShowsItsStackWhateverComesFirst)
{
    const auto stack = [this] {
        Step(1);
        return TextOf("table/players/player_1/player_frame/frame/chip");
    };
    Notify::GameCloseBettingRound close { .TablePot = 2000 };
    // The stack that comes with the closed round replaces the old one, whatever the seat showed
    // before.
    close.PlayersMoney.Add({ .SeatNumber = 1, .StackMoney = 700 }); // nobody could call the rest
    table->CloseBettingRound(close);
    EXPECT_EQ(stack(), "$700");

    Notify::GameRoundResult result;
    result.RoundResult.Add({ .SeatNumber = 1, .PotMoney = 2000 });
    table->NotifyRoundResult(result);
    // The round ends before the won chips have arrived. The win must be added all the same: 700 +
    // 2000 is $2.7K.
    table->ChangeTableRoundState({ .TableRoundState = int16_t(GameRound::EndRound) }); // the chips still fly
    EXPECT_EQ(stack(), "$2.7K");
}

TEST_F(TableUITest, ANewBetShowsItsAmountAtOnceAndThenGrows)
{
    // Reads the text without a step in between, so it sees what stands there in the same moment.
    const auto bet = [this](uint64_t amount) {
        table->Betting({ .PlayerUid = 1, .BetAction = uint16_t(GameAction::Raise), .BetMoney = amount });
        return TextOf("table/players/player_1/player_frame/betting/amount/text");
    };
    EXPECT_EQ(bet(400), "$400");
    // The second bet still shows the first amount and counts up from it; a second later it has
    // reached $900.
    EXPECT_EQ(bet(900), "$400");
    Step(1);
    EXPECT_EQ(TextOf("table/players/player_1/player_frame/betting/amount/text"), "$900");
}

// The result may come while his cards still fly.
TEST_F(TableUITest, WhoFoldsTakesHisCardsAwayWhoeverWins)
{
    const SceneObject* const card = view->GetPlayerUI(1)->playerFrame()->Object().Find("card/p1");
    EXPECT_TRUE(card->IsActive());
    Notify::GameChangePlayerState fold;
    fold.PlayersState.Add({ 1, uint16_t(PlayerState::Play), uint16_t(PlayerPlayState::Fold) });
    table->ChangePlayerState(fold);
    // Short enough that the fold is still moving when the result comes.
    Step(0.05f);
    Notify::GameRoundResult result;
    // Seat 2 wins, so the result speaks of somebody other than the one whose cards are leaving.
    result.RoundResult.Add({ .SeatNumber = 2, .Ranking = 1, .PotMoney = 1500 });
    table->NotifyRoundResult(result);
    Step(1);
    EXPECT_FALSE(card->IsActive());
}

TEST_F(TableUITest, ThePlayersFoldedCardsStayUntilTheHandEnds)
{
    const SceneObject& card = *view->GetPlayerUI(0)->playerFrame()->hand().Object().FindPart("p1");
    Notify::GameChangePlayerState fold;
    fold.PlayersState.Add({ kMe, uint16_t(PlayerState::Play), uint16_t(PlayerPlayState::Fold) });
    table->ChangePlayerState(fold);
    Step(1);
    // Other players' cards vanish when they fold, but his own stay for him to look at.
    EXPECT_TRUE(card.IsActive());
    table->ChangeTableRoundState({ .TableNumber = 7, .TableRoundState = int16_t(GameRound::EndRound) });
    // This event comes after the end of the hand and must neither keep the card nor bring it back.
    view->HandleHoldemUIEvent(HoldemUIEvent::INTER_OPEN_ACTION_HINT, false); // from the controls, which close
    Step(1);
    EXPECT_FALSE(card.IsActive());
}

TEST_F(TableUITest, AHandThatEndsWhileCardsAreDealtLeavesNone)
{
    const auto end = [&] {
        table->ChangeTableRoundState({ .TableNumber = 7, .TableRoundState = int16_t(GameRound::EndRound) });
        Step(1);
    };
    // The fixture leaves a hand at the flop; it has to be cleared before new cards can be dealt.
    end();
    Notify::GamePlayerPocketCard pocket { .TableNumber = 7 };
    pocket.PocketCards.Add({ .PlayerUid = kMe, .PocketCards = "As Ad" });
    table->DistributePlayerPocketCard(pocket);
    // Stops in the middle of the dealing, with cards still on their way.
    Step(0.3f);
    end();
    // Long enough for a late card to land, had the end of the hand not stopped it.
    Step(2);
    for (int seat = 0; seat < 4; ++seat)
        EXPECT_FALSE(view->GetPlayerUI(seat)->playerFrame()->hand().Object().FindPart("p1")->IsActive()) << seat;
}

TEST_F(TableUITest, WhoFoldsWhileCardsAreDealtGetsNone)
{
    const SceneObject& card = *view->GetPlayerUI(2)->playerFrame()->hand().Object().FindPart("p1");
    table->ChangeTableRoundState({ .TableNumber = 7, .TableRoundState = int16_t(GameRound::EndRound) });
    Step(1);
    Notify::GamePlayerPocketCard pocket { .TableNumber = 7 };
    // Only the local player's cards are named; the other seats are dealt cards whose faces aren't
    // known.
    pocket.PocketCards.Add({ .PlayerUid = kMe, .PocketCards = "As Ad" });
    table->DistributePlayerPocketCard(pocket);
    // Goes on frame by frame until the card appears, so that the fold hits it before it has
    // reached the seat. The limit of 200 keeps a card that never comes from hanging the test.
    for (int frames = 0; frames < 200 && !card.IsActive(); ++frames)
        Step(float(App::kFrame));
    ASSERT_TRUE(card.IsActive()) << "it is at the dealer's";
    (*snapshot.PlayersData)[2].PlayState = uint16_t(PlayerPlayState::Fold);
    // The fold arrives within a snapshot here, not as a change of state, and has to stop the card
    // as well.
    table->UpdateTablePlayData(snapshot);
    Step(3);
    EXPECT_FALSE(card.IsActive());
}

TEST_F(TableUITest, CardsOfAnEarlierHandAreForgottenAfterAnAbsence)
{
    (*snapshot.PlayersData)[1].PocketCards = "Kh 3c"; // he showed them
    table->UpdateTablePlayData(snapshot);
    (*snapshot.PlayersData)[0].PocketCards.reset();
    (*snapshot.PlayersData)[1].PocketCards.reset();
    table->UpdateTablePlayData(snapshot);
    // Another's cards missing from the snapshot are cards no longer shown, so they are emptied.
    // The local player's own stay, since the round is still being bet;
    // AHandWhoseEndWasMissedIsCleared has the case where they go.
    EXPECT_THAT(table->GetTableData()->GetPlayerDataBySeatNumber(1)->pocketCards(), testing::Each(""));
    EXPECT_THAT(table->GetTableData()->myPlayer()->pocketCards(), testing::ElementsAre("As", "2d"));
}

TEST_F(TableUITest, WhoeverWritesSeesTheChat)
{
    table->OpenChat(true);
    Step(0.5f);
    const SceneObject& window = *view->Object().FindPart("chat/clippingArea/chatwindow");
    // The log tab hides the chat's list, and tapping the input line has to bring it back.
    finger.Tap(*window.FindPart("tabMenu/logButton"));
    Step(0.1f);
    EXPECT_FALSE(window.FindPart("viewList/chatlist")->IsActive());
    finger.Tap(*window.FindPart("inputButton/Label"));
    Step(0.1f);
    EXPECT_TRUE(window.FindPart("viewList/chatlist")->IsActive());
}

TEST_F(TableUITest, ABannerThatIsClosedBeforeItOpensStaysAway)
{
    TableHandResult& banner = *view->Object().FindPart<TableHandResult>("table/hand_result");
    const SceneObject& background = *banner.FindPart("myPlayer/background");
    banner.StartRoutine(banner.Open(true, "Flush"));
    Step(1);
    EXPECT_TRUE(background.IsActive());
    banner.StartRoutine(banner.Open(true, "Pair")); // waits until the first is gone
    Step(0.05f);
    // Must end the one that waits as well as the one on show, or "Pair" would open once "Flush" is
    // gone.
    banner.Close();
    Step(1);
    EXPECT_FALSE(background.IsActive());
}

TEST_F(TableUITest, AHandWhoseEndWasMissedIsCleared)
{
    const SceneObject& card = *view->GetPlayerUI(0)->playerFrame()->hand().Object().FindPart("p1");
    EXPECT_TRUE(card.IsActive());
    // No message of the end has come; the snapshot alone, with a waiting round and no cards, has
    // to clear the table. Here the local player's cards go too, unlike in a hand that is still
    // played.
    snapshot.TableRoundState = int16_t(GameRound::Wait);
    snapshot.TableBettingRoundState = int16_t(GameBettingRound::None);
    snapshot.TableCommunityCards.reset();
    for (Struct::PlayerData& player : *snapshot.PlayersData)
        player.PocketCards.reset();
    table->UpdateTablePlayData(snapshot);
    Step(1);
    EXPECT_FALSE(card.IsActive());
    EXPECT_FALSE(view->Object().FindPart("table/hand_hint")->IsActive());
}

TEST_F(TableUITest, WhoComesBackSeesWhatHeWouldSeeIfHeCameNow)
{
    Notify::GameRoundResult result;
    result.RoundResult.Add({ .SeatNumber = 0, .Ranking = 1, .HandType = int16_t(HandType::Flush), .PotMoney = 1000 });
    result.RoundResult.Add({ .SeatNumber = 1, .Ranking = 2, .HandType = int16_t(HandType::Pair), .PotMoney = 500 });
    for (const GameRound next : { GameRound::Betting, GameRound::Decision }) {
        // A fold ticked in advance and a result half shown are leftovers that a newly made view
        // wouldn't have.
        view->Object().GetComponentBelow<ITableActionControl>()->FindPart<Toggle>("wait/fold")->SetValue(true);
        table->NotifyRoundResult(result); // the second pot comes 3 seconds after the first
        // The snapshot arrives a second into the results, so the second pot is still to come. The
        // four seconds after it are long enough for that pot to show if it hadn't been dropped.
        Step(1);
        snapshot.TableRoundState = int16_t(next);
        table->UpdateTablePlayData(snapshot);
        Step(4);
        const auto shown = Shown();
        // The old view's contents are already saved, because from here on Shown reads the new
        // view. The second round of the loop works on that one as well.
        Reopen();
        EXPECT_THAT(shown, testing::ContainerEq(Shown()));
    }
}

TEST_F(TableUITest, ATurnThatBeganUnseenCallsHimBackFromTheSlotMachine)
{
    // Does nothing when shown or hidden; it only takes the place of the table on the screen.
    struct Machine : IGameSpaceItem {
        void OnShow() override { }
        void OnHide() override { }
    };
    GameSpaceManager& space = *GameSpaceManager::Instance();
    space.Add(HoldemGameSpaceLayer::IngameSlotMachine, &SceneObject::Create().AddComponent<Machine>());
    space.Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, true);
    Step(1);
    EXPECT_NE(space.currentSpaceItem(), view);
    snapshot.TableNumber = 7;
    snapshot.CurrentBettingRemainingMillisec = snapshot.BettingLimitMillisec = 12'000; // on his seat
    // Goes through the dispatcher, not straight to the controller, so the table number has to be
    // set for it to find the table.
    GamePacketDispatcher_Notify::GameTablePlayData(snapshot);
    Step(1);
    EXPECT_EQ(space.currentSpaceItem(), view);
}

TEST_F(TableUITest, WhoeverGotSomethingKeepsItWhenAllIsDrawnAnew)
{
    const auto item = [this] { return table->GetTableData()->GetPlayerDataBySeatNumber(1)->info().tableItemIndex; };
    Notify::BuyTableItemInfo drink { .ItemIndex = 12, .SenderID = kMe };
    // The receiver is named by uid. The item is read back from the player's data, which is what a
    // fresh drawing starts from.
    drink.ReceiverList.Add(1);
    table->BuyTableItem(drink);
    EXPECT_EQ(item(), 12u);
}

TEST_F(TableUITest, TheHandIsNamedWhenItsCardsCanBeSeen)
{
    const SceneObject& hint = *view->Object().FindPart("table/hand_hint");
    snapshot.TableCommunityCards.reset();
    (*snapshot.PlayersData)[0].PocketCards.reset();
    table->UpdateTablePlayData(snapshot);
    Notify::GamePlayerPocketCard pocket { .TableNumber = 7 };
    pocket.PocketCards.Add({ .PlayerUid = kMe, .PocketCards = "As Ad" });
    table->DistributePlayerPocketCard(pocket);
    // The model has the cards already, but they are still flying, so naming the pair now would
    // give them away.
    Step(0.05f);
    EXPECT_FALSE(hint.IsActive());
    Step(0.5f);
    EXPECT_TRUE(hint.IsActive());
    EXPECT_EQ(TextOf("table/hand_hint/hint"), "Pair");

    table->DistributeCommunityCard({ .TableNumber = 7, .CommunityCards = "Ah Kd Kc" });
    // Three aces and two kings are a full house, but the new cards aren't open yet, so the old
    // name stays a little longer.
    Step(0.3f);
    EXPECT_EQ(TextOf("table/hand_hint/hint"), "Pair");
    Step(1);
    EXPECT_EQ(TextOf("table/hand_hint/hint"), "Full house");
}

// It is drawn before its next frame begins.
TEST_F(TableUITest, ADealtCardDoesNotShowTheLastHandsFace)
{
    CardUI& card = *view->GetPlayerUI(1)->playerFrame()->FindPart<CardUI>("card/p1");
    const Sprite& sprite = *card.Object().GetComponent<Sprite>();
    card.SetCard("As");
    card.Open(0, false, 0);
    EXPECT_EQ(sprite.SpriteName(), "As");
    card.Discard();
    // An empty name means that the card isn't known. No step follows before the check, so Show
    // itself must put the back on the sprite that still carried the ace.
    card.SetCard("");
    card.Show({}, {}, Vector3::One());
    EXPECT_EQ(sprite.SpriteName(), "back");
}

// Alone in the middle without cards, and beside them.
TEST_F(TableUITest, ThePhotoMakesRoomForTheCards)
{
    const PlayerFrameUI& seat = *view->GetPlayerUI(0)->playerFrame();
    const SceneObject& frame = seat.Object();
    // Measures sideways from the plaque, in the plaque's own scale, and rounds so that places can
    // be compared as whole numbers.
    const auto shift = [&](const SceneObject& part) {
        return std::lround(frame.FindPart("frame/plaque")->ToLocal(part.Position()).X);
    };
    const auto fromPlaque = [&](const char* part) { return shift(*frame.FindPart(part)); };
    const long beside = fromPlaque("frame/photo");
    EXPECT_LT(beside, -100);
    EXPECT_GT(fromPlaque("frame/item"), 100);
    // The end of the hand takes the cards away, and the photo and all that lies on it move to the
    // middle together.
    table->ChangeTableRoundState({ .TableNumber = 7, .TableRoundState = int16_t(GameRound::EndRound) });
    Step(1);
    for (const char* const part : { "frame/photo", "frame/gauge", "frame/foldMark", "frame/winEffect" })
        EXPECT_EQ(fromPlaque(part), 0) << part;
    EXPECT_EQ(shift(seat.textAnchor()), 0) << "words rise from the photo";
    EXPECT_NEAR(fromPlaque("frame/item"), 60, 2);
    // The snapshot still holds a hand at the flop, so the cards return and the photo has to go
    // back to exactly where it was.
    table->UpdateTablePlayData(snapshot);
    Step(1);
    EXPECT_EQ(fromPlaque("frame/photo"), beside);
    EXPECT_EQ(fromPlaque("frame/gauge"), beside);
}

TEST_F(TableUITest, ThePlayersOwnWinIsNamedOnTheBannerOnly)
{
    const SceneObject& hint = *view->Object().FindPart("table/hand_hint");
    EXPECT_TRUE(hint.IsActive());
    table->ChangeTableRoundState({ .TableNumber = 7, .TableRoundState = int16_t(GameRound::Decision) });
    Notify::GameRoundResult result { .TableNumber = 7 };
    // Two seats share the pot, 750 each, so his own win and another's can be compared in one
    // result.
    for (const int32_t seat : { 0, 1 }) {
        result.RoundResult.Add(
            { .SeatNumber = seat, .Ranking = 1, .HandType = int16_t(HandType::Pair), .PotMoney = 750 });
    }
    table->NotifyRoundResult(result);
    Step(1);
    EXPECT_EQ(TextOf("table/hand_result/myPlayer/background/Label"), "Pair");
    EXPECT_FALSE(hint.IsActive());
    // Others have their hand named on their frame; his own is left to the banner so that it isn't
    // told twice.
    const auto isNamed = [this](int32_t seat) {
        return view->GetPlayerUI(seat)->playerFrame()->Object().FindPart("frame/status")->IsActive();
    };
    EXPECT_FALSE(isNamed(0));
    EXPECT_TRUE(isNamed(1));
    table->ChangePlayerState({}); // whatever comes now doesn't bring the hint back
    EXPECT_FALSE(hint.IsActive());
}

TEST_F(TableUITest, ARaiseGoesFromTheLeastToWhatAnotherCanMatch)
{
    struct {
        uint64_t Stack, Bet;
        PlayerPlayState State;
    } const players[] = { { 5000, 100, PlayerPlayState::Play }, { 2000, 200, PlayerPlayState::Play },
        { 800, 200, PlayerPlayState::Play }, { 9000, 0, PlayerPlayState::Fold } };
    for (size_t i = 0; i < std::size(players); ++i) {
        Struct::PlayerData& player = (*snapshot.PlayersData)[i];
        player.StackMoney = players[i].Stack;
        player.BetMoney = players[i].Bet;
        player.PlayState = uint16_t(players[i].State);
    }
    snapshot.HighestBetMoney = 200;
    snapshot.TableBlindMoney = { 50, 100 };
    LogWriter::CanLogDebug(true);
    // Empties the log of earlier lines. The limits are read from a debug line, and debug logging
    // is on for this one snapshot only.
    log.Take();
    table->UpdateTablePlayData(snapshot);
    LogWriter::CanLogDebug(false);
    // The best that another can match is seat 1's 2000 + 200; less the 100 the local player has
    // bet, that leaves 2100. Seat 3 has more but has folded and doesn't count.
    EXPECT_THAT(
        log.Take(), testing::Contains(testing::HasSubstr("bettableLowestMoney=200, _bettableHighestMoney=2100")));
}

TEST_F(TableUITest, EachPotLeavesTheOthersOnTheTable)
{
    Notify::GameRoundResult result;
    result.RoundResult.Add({ .SeatNumber = 2, .Ranking = 1, .PotMoney = 1000 });
    result.RoundResult.Add({ .SeatNumber = 1, .Ranking = 2, .PotMoney = 500 });
    table->NotifyRoundResult(result);
    Step(0.1f);
    // The first pot, 1000 of the 1500, has left for seat 2, and the 500 for seat 1 must stay
    // visible until its turn comes.
    EXPECT_EQ(TextOf("table/pot/amount"), "$500");
    EXPECT_TRUE(view->FindPart("table/pot")->IsActive());
}

// It is green in the first half of a turn.
TEST_F(TableUITest, ARingShowsWhatIsLeftOfATurn)
{
    // Of 12 seconds, 9 left is three quarters and green, 3 left is one quarter and not. The short
    // step below leaves both well on their side of the half.
    for (const auto& [left, isGreen] : { std::pair(9000, true), { 3000, false } }) {
        table->BeginBetting({ .TableNumber = 7,
            .CurrentBettingSeatNumber = 1,
            .CurrentBettingRemainingMillisec = left,
            .BettingLimitMillisec = 12000 });
        Step(0.1f);
        const SceneObject& seat = view->GetPlayerUI(1)->playerFrame()->Object();
        EXPECT_EQ(seat.FindPart<Sprite>("frame/gauge")->GetColour().R < 1, isGreen) << left;
    }
}
