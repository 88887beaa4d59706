/*
 * Starts the client without a server, logs a made-up player in and brings him to the menu or to a
 * table. The constructor has to run first, as it loads the scene and the features that the other
 * methods use. After that, each step changes something and then lets the app run for a while,
 * since scenes, pop-ups and tables need some frames to appear. The people in the array tie
 * everything together: their index is the seat, and the id is the seat plus 1.
 */
#include "app/samples/Sample.h"

#include "app/Features.h"
#include "app/Scenes.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/MyUserData.h"
#include "engine/view/ScriptedFinger.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "protocol/ProfileMessages.h"
#include "table/model/HoldemGameManager.h"

// A stack of 0 marks a player as all in when AfterTheRiver builds the table.
const Sample::Person Sample::People[] = {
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

// The order counts: scenes are registered before one is loaded by name, and the managers are used
// only once the first scene has run for a moment. The login comes last, when the features have had
// time to start.
Sample::Sample(App& app)
    : _app(app)
{
    RegisterScenes();
    app.LoadScene("init");
    Wait(0.1);
    ApplicationManager::Instance()->currConnectionType = ConnectionType::Wifi;
    ApplicationManager::Instance()->StartRoutine(StartFeatures());
    Wait(0.1);
    MyUserData::Instance()->UpdateLoginData(
        { .PlayerUid = Uid(kMySeat), .AccountName = People[kMySeat].Name, .Level = 8, .Bankroll = 250'000 });
}

void Sample::GoToMenu()
{
    SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
    Wait(3);
}

void Sample::OfferBonus(Money chips)
{
    EventTimeWinLoseBonusUI& bonus = *UIManager::Instance()->eventTimeWinLoseBonusUI;
    bonus.SetActiveObj(true);
    bonus.SetActiveUI(true, 0, chips.Value);
}

// The part is used without a check, so the path has to exist below the one given.
void Sample::Tap(const Component& part, const char* path) { ScriptedFinger().Tap(*part.FindPart(path)); }

// --- photos

static void ShowPhotosOn(const SceneObject& screen)
{
    for (UserPhotoLoader* const photo : screen.GetComponentsBelow<UserPhotoLoader>()) {
        // Ids run from 1 to 9, and 0 belongs to nobody. Without this check, 0 - 1 would wrap round
        // and read far outside the array.
        if (photo->playerUid() == 0 || photo->playerUid() > std::size(Sample::People))
            continue;
        const Sample::Person& person = Sample::People[photo->playerUid() - 1];
        // The portrait becomes the default picture, which is what is left to see once the photo is
        // unloaded.
        photo->defaultPhotoTex = ResourceLoader::Instance()->Load<Texture>("base/texture/ui/portrait", person.Photo);
        photo->Unload(); // shows it
    }
}

// Covers the pop-ups on the common target only; Sit does the same for the photos at its table.
void Sample::ShowPhotos() const { ShowPhotosOn(*_app.FindObject("/holdemgame/ui/popupCamera/common_ui/popup")); }

// --- tables

Notify::HoldemTablePlayData Sample::AfterTheRiver()
{
    Notify::HoldemTablePlayData table;
    table.TableNumber = kTable;
    table.TableRoundState = int16_t(GameRound::Betting);
    table.TableBettingRoundState = int16_t(GameBettingRound::River);
    table.TableCommunityCards = "Qd 9s 4s 7c 2s";
    table.TablePotAmountMoney = 21'500;
    table.TableBlindMoney = { .SmallBlindMoney = 500, .BigBlindMoney = 1000 };
    // The seats go round: dealer 6, small blind 7, big blind 8, and after the last seat comes 0.
    table.TablePosition = { .Dealer = 6, .BigBlind = 8, .SmallBlind = 7, .UnderTheGun = 0 };
    table.HighestBetMoney = 14'200;
    // By seat. The bets add up to 53,100, and with the 21,500 in the pot that makes the 74,600
    // shared out in the showdown sample. Seat 4 has yet to act and needs 14,200 to call.
    constexpr uint64_t kBets[] = { 2000, 6000, 14'200, 14'200, 0, 2000, 10'700, 2000, 2000 };
    // Players are added in the order of their seats, so the index in the list is the seat; the
    // samples that change single players count on it.
    for (int32_t seat = 0; seat < int32_t(std::size(People)); ++seat) {
        Struct::PlayerData& player = table.PlayersData.Add();
        player.PlayerUid = Uid(seat);
        player.SeatNumber = seat;
        player.AccountName = People[seat].Name;
        player.PlayerState = uint16_t(PlayerState::Play);
        player.PlayState = uint16_t(People[seat].Stack == 0 ? PlayerPlayState::Allin : PlayerPlayState::Play);
        player.StackMoney = People[seat].Stack;
        player.BetMoney = kBets[seat];
        player.BetAction = uint16_t(People[seat].Stack == 0 ? GameAction::Allin
                : kBets[seat] == 0                          ? GameAction::None
                                                            : GameAction::Call);
        player.TableItemIndex = People[seat].Item;
    }
    (*table.PlayersData)[kMySeat].PocketCards = "Qs As";
    table.CurrentBettingSeatNumber = kMySeat;
    table.CurrentBettingRemainingMillisec = 15'000;
    table.BettingLimitMillisec = 20'000;
    return table;
}

// Creates the table, waits for its UI and only then passes the state of the hand to it. Calling it
// again with another table number adds a second table. The controller is looked up in
// HoldemGameManager, and the caller only borrows it.
HoldemTableCtrler& Sample::Sit(Notify::HoldemTablePlayData table, GameRule rule, GamePlayers players)
{
    const uint32_t number = table.TableNumber;
    const auto condition = std::make_shared<TableCondition>(Poker::Holdem, rule, GameSpeed::Normal, players, 3);
    HoldemGameManager::Instance()->CreateTable({ number, condition }, false);
    HoldemTableCtrler& controller = *HoldemGameManager::Instance()->GetTableCtrler(number);
    // The UI doesn't exist right after the table is created, and both the update and the photos
    // need it.
    _app.StepUntil([&] { return controller.tableUI() != nullptr; });
    Wait(2);
    controller.UpdateTablePlayData(table);
    Wait(1);
    ShowPhotosOn(controller.tableUI()->Object());
    return controller;
}
