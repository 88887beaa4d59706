/*
 * Brings the app to a named screen filled with made-up data. Show looks the name up in kSamples,
 * builds a Sample, which starts the app and fills in the local player, and hands it to the
 * function of that entry. These functions go to the menu or sit down at a table, then feed in
 * messages, open pop-ups or tap controls. Between such steps they let the app run for a while,
 * because objects made by one step have to exist before the next one reaches for them.
 */
#include "app/SampleScreens.h"

#include "app/Features.h"
#include "app/SampleFriends.h"
#include "app/Scenes.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/MyUserData.h"
#include "client/UserPhotoLoader.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/ScriptedFinger.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "events/EventValentinesDayUI.h"
#include "minigames/SlotMachineManager.h"
#include "table/guide/RangeGuide.h"
#include "table/hud/TableHudUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/space/GameSpaceManager.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/EventPopupData.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/TablePopupData.h"

namespace {
constexpr uint32_t kTable = 7;
// Seats count from 0, so this is the fifth entry of kPeople.
constexpr int32_t kMySeat = 4, kLimitMillisec = 20'000;

// What one seat shows. Stack is what is left after the bets, and a stack of 0 makes the player
// all-in in AfterTheRiver.
struct Person {
    const char* Name;
    const char* Photo;
    uint64_t Stack;
    uint32_t Item;
};
// By their seats; the fifth is the local player.
constexpr Person kPeople[] = {
    { "Amara", "portrait_amara", 54'000, 0 },
    { "Marlow", "portrait_marlow", 31'800, 11 },
    { "Desmond", "portrait_desmond", 0, 0 },
    { "Noor", "portrait_noor", 118'200, 32 },
    { "Juniper", "portrait_juniper", 86'400, 13 },
    { "Guest418", "portrait_fox", 76'400, 0 },
    { "Teodor", "portrait_teodor", 204'000, 41 },
    { "Safiya", "portrait_safiya", 43'100, 0 },
    { "Linnea", "portrait_linnea", 22'700, 0 },
};
// One more than the seat, so that 0 stays free for nobody; ShowPhotos relies on this and turns id
// 5 back into entry 4.
constexpr uint64_t Uid(int32_t seat) { return uint64_t(seat) + 1; }

// A ring game after the river: everybody has bet, one of them all he had.
Notify::HoldemTablePlayData AfterTheRiver()
{
    Notify::HoldemTablePlayData table;
    table.TableNumber = kTable;
    table.TableRoundState = int16_t(GameRound::Betting);
    table.TableBettingRoundState = int16_t(GameBettingRound::River);
    table.TableCommunityCards = "Qd 9s 4s 7c 2s";
    // The pot without the bets still in front of the players. Those add up to 53,100, and both
    // together make the 74,600 that ShowShowdown closes with.
    table.TablePotAmountMoney = 21'500;
    table.TableBlindMoney = { .SmallBlindMoney = 500, .BigBlindMoney = 1000 };
    // Seats wrap around after 8: dealer 6, small blind 7, big blind 8, and then seat 0 is the
    // first to act.
    table.TablePosition = { .Dealer = 6, .BigBlind = 8, .SmallBlind = 7, .UnderTheGun = 0 };
    // Has to equal the largest entry of kBets. The local player has bet 0 so far and would need
    // 14,200 to call.
    table.HighestBetMoney = 14'200;
    constexpr uint64_t kBets[] = { 2000, 6000, 14'200, 14'200, 0, 2000, 10'700, 2000, 2000 };
    for (int32_t seat = 0; seat < int32_t(std::size(kPeople)); ++seat) {
        Struct::PlayerData& player = table.PlayersData.Add();
        player.PlayerUid = Uid(seat);
        player.SeatNumber = seat;
        player.AccountName = kPeople[seat].Name;
        player.PlayerState = uint16_t(PlayerState::Play);
        // Seat 2 has no chips left and is all-in; its bet of 14,200 is the last it had.
        player.PlayState = uint16_t(kPeople[seat].Stack == 0 ? PlayerPlayState::Allin : PlayerPlayState::Play);
        player.StackMoney = kPeople[seat].Stack;
        player.BetMoney = kBets[seat];
        // The all-in test comes first, as seat 2 has a bet too and would otherwise pass for a
        // caller. Seat 4, with no bet and a full stack, has not acted yet.
        player.BetAction = uint16_t(kPeople[seat].Stack == 0 ? GameAction::Allin
                : kBets[seat] == 0                           ? GameAction::None
                                                             : GameAction::Call);
        player.TableItemIndex = kPeople[seat].Item;
    }
    (*table.PlayersData)[kMySeat].PocketCards = "Qs As";
    // It is the local player's turn, with 15 of the 20 seconds left. Samples that want him waiting
    // move the turn to seat 3.
    table.CurrentBettingSeatNumber = kMySeat;
    table.CurrentBettingRemainingMillisec = 15'000;
    table.BettingLimitMillisec = kLimitMillisec;
    return table;
}

class Sample {
public:
    // Takes the app from nothing to a known local player. Scene classes are registered before the
    // first scene is loaded, and that scene runs for a tenth of a second before the managers are
    // used.
    explicit Sample(App& app)
        : _app(app)
    {
        RegisterScenes();
        app.LoadScene("init");
        app.Step(0.1);
        ApplicationManager::Instance()->currConnectionType = ConnectionType::Wifi;
        StartFeatures();
        MyUserData::Instance()->UpdateLoginData(
            { .PlayerUid = Uid(kMySeat), .AccountName = kPeople[kMySeat].Name, .Level = 8, .Bankroll = 250'000 });
    }

    // Opens a table by way of the game manager and fills it with the given data. The number in the
    // data names the table, so a second call with another number adds a second one. The reference
    // returned belongs to the manager.
    HoldemTableCtrler& Sit(
        Notify::HoldemTablePlayData table, GameRule rule = GameRule::RingGame, GamePlayers players = GamePlayers::Nine)
    {
        const uint32_t number = table.TableNumber;
        const auto condition = std::make_shared<TableCondition>(Poker::Holdem, rule, GameSpeed::Normal, players, 3);
        HoldemGameManager::Instance()->CreateTable({ number, condition }, false);
        HoldemTableCtrler& controller = *HoldemGameManager::Instance()->GetTableCtrler(number);
        // The controller exists before its interface does, and the code below dereferences the
        // interface.
        _app.StepUntil([&] { return controller.tableUI() != nullptr; });
        _app.Step(2);
        controller.UpdateTablePlayData(table);
        _app.Step(1);
        // The photos come last, because they are matched by player id and the seats get their ids
        // from the data.
        ShowPhotos(controller.tableUI()->Object());
        return controller;
    }

    void Wait(double seconds) { _app.Step(seconds); }

    // The scene change gets three seconds to run, since callers go on to use objects of the menu.
    void GoToMenu()
    {
        SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
        _app.Step(3);
    }

    // The path is relative to the part and has to lead to an existing one, as the result is
    // dereferenced at once.
    static void Tap(const Component& part, const char* path) { ScriptedFinger().Tap(*part.FindPart(path)); }

    // On the common target, over the menu.
    template <class Record> void Open(Record record)
    {
        // The pop-up gets a second to build itself before its photo loaders are searched for.
        UIManager::Instance()->OpenPopupCommon(std::move(record));
        _app.Step(1);
        ShowPhotos();
    }
    // Looks below the common pop-up target. Call it again when later data has added rows to an
    // open pop-up, as ShowFriends does after a search.
    void ShowPhotos() const { ShowPhotos(*_app.FindObject("/holdemgame/ui/popupCamera/common_ui/popup")); }

private:
    // Puts the shipped portraits into the photo loaders below an object, matching them by player
    // id.
    static void ShowPhotos(const SceneObject& screen)
    {
        for (UserPhotoLoader* const photo : screen.GetComponentsBelow<UserPhotoLoader>()) {
            // Leaves out loaders without a player and ids beyond the nine people, which keeps the
            // index below in range.
            if (photo->playerUid() == 0 || photo->playerUid() > std::size(kPeople))
                continue;
            const Person& person = kPeople[photo->playerUid() - 1];
            // The portrait becomes the default picture first, because that is what the loader
            // falls back to when it unloads.
            photo->defaultPhotoTex =
                ResourceLoader::Instance()->Load<Texture>("base/texture/ui/portrait", person.Photo);
            photo->Unload(); // shows it
        }
    }

    App& _app;
};

// Ids and names are written separately here and have to fit kPeople: Uid(1) is seat 1,
// Uid(kMySeat) is seat 4.
void SayGoodLuck(HoldemTableCtrler& table)
{
    table.ChatMessage({ .UniqueID = Uid(1), .AccountName = "Marlow", .Message = "Good luck!" });
    table.ChatMessage({ .UniqueID = Uid(kMySeat), .AccountName = "Juniper", .Message = "Thanks!" });
}

// Needs the menu or a table to be up, so its callers go to one of them first.
void OfferBonus()
{
    EventTimeWinLoseBonusUI& bonus = *UIManager::Instance()->eventTimeWinLoseBonusUI;
    bonus.SetActiveObj(true);
    bonus.SetActiveUI(true, 0, 1040);
}

void ShowMainMenu(Sample& sample)
{
    sample.GoToMenu();
    OfferBonus();
}

void ShowRangeGuide(Sample& sample)
{
    sample.GoToMenu();
    UIManager::Instance()->OpenPopupCommon(RangeGuidePopupData { HandRangeType::Ring });
    // The guide has to be open before the ranges are handed to it directly below.
    sample.Wait(1);
    Struct::Map<Struct::Text> ranges;
    // The hands follow each other without separators: pairs take two characters, the others three,
    // with s for suited and o for offsuit. So 55AKsAQs reads as 55, AKs, AQs.
    ranges.Add().Value = "AAKKQQJJTT9988776655AKsAQsAJsATsA9sA8sA7sA6sA5sKQsKJsKTsK9sQJsQTsQ9sJTsJ9sT9s"
                         "AKoAQoAJoAToKQoKJoQJo";
    UIManager::Instance()->rangeGuide->OnLoadedHandRange(ranges);
}

void ShowTurn(Sample& sample)
{
    HoldemTableCtrler& table = sample.Sit(AfterTheRiver());
    OfferBonus();
    SayGoodLuck(table);
}

// Taps raise with a pot of 64,800 instead of 21,500. It depends on the data giving the turn to the
// local player.
void ShowRaise(Sample& sample)
{
    Notify::HoldemTablePlayData pot = AfterTheRiver();
    pot.TablePotAmountMoney = 64'800;
    const HoldemTableCtrler& table = sample.Sit(pot);
    sample.Tap(*table.tableUI()->Object().GetComponentBelow<ITableActionControl>(), "active/raise");
}

void ShowChat(Sample& sample)
{
    SayGoodLuck(sample.Sit(AfterTheRiver()));
    sample.Tap(*UIManager::Instance()->tableHudUI, "lower_left/bottom/chat");
}

void ShowLadder(Sample& sample)
{
    const HoldemTableCtrler& table = sample.Sit(AfterTheRiver());
    const ITableActionControl& controls = *table.tableUI()->Object().GetComponentBelow<ITableActionControl>();
    // The button lies beside the action controls and not below them, so the search starts at their
    // parent.
    ScriptedFinger().Tap(*controls.Object().Parent()->FindPart("hand_tree/button"));
}

void ShowMenu(Sample& sample)
{
    sample.Sit(AfterTheRiver());
    sample.Tap(*UIManager::Instance()->tableHudUI, "upper_left/menu/button");
}

// Marlow wins the main pot, Noor and Desmond share the side pot.
void ShowShowdown(Sample& sample)
{
    // Plays the end of a hand in the order of a server: the betting closes, the showdown begins,
    // the cards are turned up, the decision begins and the result arrives.
    HoldemTableCtrler& table = sample.Sit(AfterTheRiver());
    const auto change = [&](GameRound round) {
        table.ChangeTableRoundState({ .TableNumber = kTable, .TableRoundState = int16_t(round) });
    };
    // 21,500 in the pot and 53,100 in bets. The result below has to hand out the same sum.
    Notify::GameCloseBettingRound close { .TableNumber = kTable, .TablePot = 74'600 };
    // The stacks stay as they were, because the bets had already been taken out of them.
    for (int32_t seat = 0; seat < int32_t(std::size(kPeople)); ++seat)
        close.PlayersMoney.Add({ .SeatNumber = seat, .StackMoney = kPeople[seat].Stack });
    table.CloseBettingRound(close);
    change(GameRound::Showdown);
    Notify::GamePlayerPocketCard cards { .TableNumber = kTable, .IsShowdown = true };
    // All nine hands, chosen so that no card appears twice or lies on the board. The two flushes
    // and the three queens in the result are made from these and Qd 9s 4s 7c 2s.
    const std::pair<int32_t, const char*> kCards[] = { { 0, "Ah Kh" }, { 1, "Ks 8s" }, { 2, "7d 7h" }, { 3, "7s 4d" },
        { 4, "Qs As" }, { 5, "Td Jd" }, { 6, "Qc Qh" }, { 7, "5c 6c" }, { 8, "9d 9c" } };
    for (const auto& [seat, text] : kCards) {
        Struct::PocketCardData& one = cards.PocketCards.Add();
        one.PlayerUid = Uid(seat);
        one.PocketCards = text;
    }
    table.DistributePlayerPocketCard(cards);
    change(GameRound::Decision);
    Notify::GameRoundResult result { .TableNumber = kTable };
    // Adds one line to the result; ranking and hand are given by the caller and not worked out
    // from the cards.
    const auto wins = [&](int32_t seat, int16_t ranking, uint64_t chips, HandType hand, const char* made) {
        Notify::RoundResultData& line = result.RoundResult.Add();
        line = { .SeatNumber = seat, .Ranking = ranking, .HandType = int16_t(hand), .PotMoney = chips };
        // Set after the assignment above, which replaces the whole record and would wipe it.
        line.Combinations = made;
    };
    // 50,000 for seat 4 and 12,300 each for seats 1 and 6 make 74,600, the whole pot.
    wins(kMySeat, 1, 50'000, HandType::Flush, "As Qs 9s 4s 2s");
    wins(1, 1, 12'300, HandType::Flush, "Ks 9s 8s 4s 2s");
    wins(6, 1, 12'300, HandType::ThreeOfAKind, "Qc Qh Qd 9s 7c");
    table.NotifyRoundResult(result);
}

void ShowTournament(Sample& sample)
{
    Notify::HoldemTablePlayData table = AfterTheRiver();
    // With the turn at seat 3 the local player is waiting.
    table.CurrentBettingSeatNumber = 3;
    table.TableBlindMoney = { .SmallBlindMoney = 2000, .BigBlindMoney = 4000 };
    sample.Sit(table, GameRule::Tournament);
}

// On the way from one table to another.
void ShowSwipe(Sample& sample)
{
    Notify::HoldemTablePlayData table = AfterTheRiver();
    sample.Sit(table);
    // The same data under another number, so that two tables are open and there is one to swipe
    // to.
    table.TableNumber = kTable + 1;
    table.CurrentBettingSeatNumber = 3;
    sample.Sit(table);
    const Vector2 middle = ScreenInfo::Size() * 0.5f;
    ScriptedFinger finger;
    // The finger goes down in the middle and moves right in four steps, 0.05 seconds apart, so the
    // drag is spread over several frames. It ends at 0.5 + 0.45 = 95% of the width, still on the
    // screen.
    finger.Press(middle);
    for (const float share : { 0.1f, 0.2f, 0.3f, 0.45f }) {
        sample.Wait(0.05);
        finger.MoveTo(middle + Vector2 { ScreenInfo::Size().X * share, 0 });
    }
}

// And the server has been silent for a while.
void ShowFolded(Sample& sample)
{
    Notify::HoldemTablePlayData table = AfterTheRiver();
    table.CurrentBettingSeatNumber = 3;
    // These four fold, the local player among them, but their bets stay on the table. Seat 3 keeps
    // the turn and must not be in this list.
    for (const int32_t seat : { 0, kMySeat, 5, 7 }) {
        (*table.PlayersData)[size_t(seat)].PlayState = uint16_t(PlayerPlayState::Fold);
        (*table.PlayersData)[size_t(seat)].BetAction = uint16_t(GameAction::Fold);
    }
    sample.Sit(table);
    // Eight seconds without a message, which is within the 15 that the data leaves to seat 3.
    sample.Wait(8);
}

void ShowFiveSeats(Sample& sample)
{
    Notify::HoldemTablePlayData table = AfterTheRiver();
    // Seats 0 to 4 remain, to fit a table for five.
    std::erase_if(*table.PlayersData, [](const Struct::PlayerData& player) { return player.SeatNumber > kMySeat; });
    // The dealer was at seat 6, which this table does not have.
    table.TablePosition.Dealer = 1;
    sample.Sit(table, GameRule::RingGame, GamePlayers::Five);
}

void ShowAllin(Sample& sample)
{
    Notify::HoldemTablePlayData table = AfterTheRiver();
    table.CurrentBettingSeatNumber = 3;
    Struct::PlayerData& me = (*table.PlayersData)[kMySeat];
    me.PlayState = uint16_t(PlayerPlayState::Allin);
    me.BetAction = uint16_t(GameAction::Allin);
    // The bet is copied before the stack is cleared; the other way round it would be 0. It comes
    // to 86,400, which then replaces 14,200 as the highest bet.
    me.BetMoney = me.StackMoney;
    me.StackMoney = 0;
    table.HighestBetMoney = me.BetMoney;
    HoldemTableCtrler& controller = sample.Sit(table);
    controller.ChatMessage({ .UniqueID = Uid(0), .AccountName = "Amara", .Message = "You must have the ace!" });
    controller.ChatMessage({ .UniqueID = Uid(8), .AccountName = "Linnea", .Message = "Wow" });
}

// Somebody who has yet to choose one of the free seats; Amara sits in front of him.
void ShowWatching(Sample& sample)
{
    // Leaves six players and the free seats 0, 2 and 6.
    Notify::HoldemTablePlayData table = AfterTheRiver();
    auto& players = *table.PlayersData;
    players[0].SeatNumber = kMySeat;
    // The local player is found by id and not by seat, because seat 4 now belongs to somebody else
    // who has to stay.
    std::erase_if(players, [](const Struct::PlayerData& player) {
        return player.PlayerUid == Uid(kMySeat) || player.SeatNumber == 2 || player.SeatNumber == 6;
    });
    // The old dealer seat, 6, has just been emptied.
    table.TablePosition.Dealer = kMySeat;
    table.CurrentBettingSeatNumber = 3;
    sample.Sit(table);
}

// The eight people other than the local player. The order matters: SampleFriends makes the first
// five friends and takes the search result from the fourth to the seventh.
std::vector<SampleFriends::Person> Others()
{
    std::vector<SampleFriends::Person> others;
    for (const int32_t seat : { 6, 3, 0, 7, 2, 1, 5, 8 })
        others.push_back({ Uid(seat), kPeople[seat].Name });
    return others;
}

template <friendPage Page> void ShowFriends(Sample& sample)
{
    sample.GoToMenu();
    // The lists are filled before the pop-up opens, so it finds them complete.
    SampleFriends::Tell(Others());
    sample.Open(FriendPopupData { Page });
    // The found people arrive while the page is open, after Open has set the photos, so these are
    // set a second time.
    if (Page == friendPage::addFriend) {
        SampleFriends::TellFound(Others());
        sample.ShowPhotos();
    }
}

// The same pages without a call to Tell, which leaves the lists empty.
template <friendPage Page> void ShowNoFriends(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(FriendPopupData { Page });
}

void ShowFriendQuestion(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(FriendYesNoPopupData { FriendYesNoPopupType::AddFriendRequest, kPeople[1].Name, Uid(1) });
}

void ShowDailyBonus(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(DailyBonusPopupData { 3, 2000 });
    sample.Wait(2); // for the check mark
}

// All that can run at once, and a notice.
void StartEvents(bool isReady)
{
    using Type = DoOverAgainEventUI::Type;
    UIManager* const ui = UIManager::Instance();
    OfferBonus();
    // Replaces the values that OfferBonus has just set.
    if (isReady)
        ui->eventTimeWinLoseBonusUI->SetActiveUI(true, 0, 12'340);
    ui->eventValentinesDayUI->SetActiveObj(true);
    // When ready, it starts at 9 and the 3 added below bring it to 12; otherwise it stands at 12
    // from the start.
    ui->eventValentinesDayUI->SetChocolateCount(isReady ? 9 : 12);
    if (isReady) {
        ui->eventValentinesDayUI->AddChocolates(3, 12);
        ui->doOverAgainEventUI->ShowReward(10'000);
    } else {
        ui->doOverAgainEventUI->ShowTime(Type::OneHour, 2470);
    }
    ui->OpenPopupCurrentTable(ValentinesNotiPopupData { "Noor", 1, 2000, 5 });
}

void ShowMenuEvents(Sample& sample)
{
    sample.GoToMenu();
    // The event figure takes the place of the usual one, so one is hidden as the other appears.
    App::Get().FindObject("/mainmenu/UI Root/character")->SetActive(false);
    App::Get().FindObject("/mainmenu/UI Root/eventCharacter")->SetActive(true);
    StartEvents(false);
}

void ShowTableEvents(Sample& sample)
{
    sample.Sit(AfterTheRiver());
    StartEvents(true);
}

// The slot machine, after a spin that stopped on these rows.
void Spin(Sample& sample, std::vector<uint32_t> rows, uint32_t payRow, Money win, double seconds)
{
    // The machine belongs to a table, so the player sits down first and then moves over to it. The
    // reels start half a second after the move, and seconds picks the moment of the spin that is
    // shown.
    sample.Sit(AfterTheRiver());
    MyUserData::Instance()->UpdateSlotTodayWinMoney(84'000);
    GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, false);
    App::Get().Step(0.5);
    SlotMachineManager::Instance()->PlaySlotMachine(
        { .WinMoney = win, .RealReelNums = std::move(rows), .PayTableIndex = payRow });
    App::Get().Step(seconds);
}

// The first two samples are one and the same spin, seen after 8 seconds and at its start. The
// third stops at 2.2 seconds, with a bigger win.
void ShowSlot(Sample& sample) { Spin(sample, { 2, 12, 24 }, 3, 6000, 8); }
void ShowSlotSpin(Sample& sample) { Spin(sample, { 2, 12, 24 }, 3, 6000, 0); }
void ShowSlotWin(Sample& sample) { Spin(sample, { 4, 28, 4 }, 5, 25'000, 2.2); }

struct Entry {
    const char* Name;
    void (*Show)(Sample&);
};
// Names have to differ, since Show takes the first match. A name that equals the last part of a
// scene or pop-up path replaces that screen in the list of Stage.
constexpr Entry kSamples[] = {
    { "menu", &ShowMainMenu },
    { "popup_range_guide", &ShowRangeGuide },
    { "friends", &ShowFriends<friendPage::friends> },
    { "friends_message", &ShowFriends<friendPage::message> },
    { "friends_present", &ShowFriends<friendPage::present> },
    { "friends_add", &ShowFriends<friendPage::addFriend> },
    { "friends_none", &ShowNoFriends<friendPage::friends> },
    { "friends_message_none", &ShowNoFriends<friendPage::message> },
    { "friends_present_none", &ShowNoFriends<friendPage::present> },
    { "friends_add_none", &ShowNoFriends<friendPage::addFriend> },
    { "friends_question", &ShowFriendQuestion },
    { "table_turn", &ShowTurn },
    { "table_raise", &ShowRaise },
    { "table_showdown", &ShowShowdown },
    { "table_chat", &ShowChat },
    { "table_ladder", &ShowLadder },
    { "table_menu", &ShowMenu },
    { "table_tournament", &ShowTournament },
    { "table_swipe", &ShowSwipe },
    { "table_folded", &ShowFolded },
    { "table_five_seats", &ShowFiveSeats },
    { "table_allin", &ShowAllin },
    { "table_watching", &ShowWatching },
    { "daily_bonus", &ShowDailyBonus },
    { "menu_events", &ShowMenuEvents },
    { "table_events", &ShowTableEvents },
    { "slot", &ShowSlot },
    { "slot_spin", &ShowSlotSpin },
    { "slot_win", &ShowSlotWin },
};
} // namespace

std::vector<std::string> SampleScreens::Names()
{
    std::vector<std::string> names;
    for (const Entry& sample : kSamples)
        names.push_back(sample.Name);
    return names;
}

// The app is not touched until a name has matched. After false the caller can go on and try the
// name as something else, as Stage::Show does.
bool SampleScreens::Show(App& app, const std::string& name)
{
    for (const Entry& entry : kSamples) {
        if (name != entry.Name)
            continue;
        Sample sample(app);
        entry.Show(sample);
        return true;
    }
    return false;
}
