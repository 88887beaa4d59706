/*
 * Drives a whole client with random moves from a seed and throws as soon as the screen and the
 * server disagree. Play draws moves by weight, and Step runs the client frame by frame; after each
 * frame WatchTables compares tables that have come to rest with the server's data and counts the
 * hands played. After a trouble EndTrouble waits for a limited time until WhatIsWrongHere finds
 * nothing. Exceptions that the client logs are kept under a mutex until Step throws them, and a
 * client that has quit is replaced by Start.
 */
#include "tests/standin/player/RestlessPlayer.h"

#include <algorithm>
#include <stdexcept>

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "data/GameScript.h"
#include "data/tables/GameTableScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"
#include "engine/view/Toggle.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"
#include "table/model/HoldemGameManager.h"
#include "table/space/GameSpaceManager.h"
#include "table/view/CardUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"
#include "tests/standin/player/Moves.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

static constexpr size_t kSteps = 50;
// Counted in passes of Play's loop: a trouble with the moves after it is one pass.
static constexpr int kMostMovesWithoutHand = 1500;
static constexpr double kLongestSettling = 1.8; // seconds until a table shows what has happened
// With this much time left or less, a turn isn't compared any more.
static constexpr int kEndOfTurn = 1000; // milliseconds; the table closes it before the server does
// EndTrouble counts them in steps of game time, not by the clock on the wall.
static constexpr int kLongestWayBack = 90; // seconds, with login, questions and lost answers

// The listener is there before Start, so an exception logged while the client starts is kept too,
// and the first Step throws it.
RestlessPlayer::RestlessPlayer(std::string folder, uint32_t seed)
    : Chance(seed)
    , _folder(std::move(folder))
    , _seed(seed)
{
    Random::Repeat(seed);
    _listener = EngineLog::AddListener([this](const std::string& message, const std::string& stack, LogKind kind) {
        const std::lock_guard lock(_mutex);
        // Only the first one is kept until Step takes it; those logged in between are dropped.
        if (kind == LogKind::Exception && _exception.empty())
            _exception = message + "\n" + stack;
    });
    Start();
}

// The listener holds this, so it has to go before the members do. The client is destroyed after
// this body and may still log.
RestlessPlayer::~RestlessPlayer() { EngineLog::RemoveListener(_listener); }

void RestlessPlayer::Start()
{
    // What the old client showed says nothing about the new one: every table has to come to rest
    // again before it is compared.
    _tables.clear();
    _client.reset();
    // Seed 2 plays on 1024 x 768, seed 3 on 1280 x 720.
    const bool isTablet = _seed % 2 == 0;
    _client.emplace(_folder, isTablet ? 1024 : 1280, isTablet ? 768 : 720, true);
    Servers().Play().StopThinking();
    // A client that comes back to a running hand may never show the menu, so a table in the list
    // is good enough. HasQuit is asked first, so the table manager isn't used after the end of the
    // game.
    if (!_client->WaitForMenu()
        && (App::Get().HasQuit() || HoldemGameManager::Instance()->GetTableNumberList().empty()))
        throw std::runtime_error("the game doesn't start");
    Servers().StartEvent(EventCode::DoOverAgain); // "See you later?" stays until he chooses
}

// --- what he remembers

void RestlessPlayer::Note(const std::string& step)
{
    _steps.push_back(PrintNumber(float(Clock::RealTime())) + " s: " + step);
    if (_steps.size() > kSteps)
        _steps.pop_front();
}

std::string RestlessPlayer::Steps() const
{
    std::string steps;
    for (const std::string& step : _steps)
        steps += step + "\n";
    return steps;
}

const std::string& RestlessPlayer::Log()
{
    // Take hands over only the lines since the last call, so they are gathered in _log and a later
    // call still returns the whole log.
    for (const std::string& line : _newLines.Take())
        _log += line + "\n";
    return _log;
}

// --- what he does

static const Move& Choose(const std::vector<Move>& moves, Random& chance)
{
    int sum = 0;
    for (const Move& move : moves)
        sum += move.Weight;
    // The upper bound must not be drawn: with place equal to sum the loop below would run past the
    // last move.
    int place = chance.Range(0, sum);
    auto move = moves.begin();
    // With weights 5, 3 and 2, place 6 becomes 1 at the first move and -2 at the second, which is
    // chosen; places 5 to 7 belong to it.
    while ((place -= move->Weight) >= 0)
        ++move;
    return *move;
}

void RestlessPlayer::Make(const std::vector<Move>& moves)
{
    const Move& move = Choose(moves, Chance);
    // Noted before it is done, so that a move that throws or crashes stands last in the list.
    Note(move.Name);
    move.Do(*this);
    Step(0.3);
}

void RestlessPlayer::Play(int hands, int troubles)
{
    int idleMoves = 0, lastHands = _hands;
    while (_hands < hands || _troubles < troubles) {
        // exchange returns the count of the pass before and stores the present one, so a newly
        // counted hand sets idleMoves back to 0.
        idleMoves = std::exchange(lastHands, _hands) == _hands ? idleMoves + 1 : 0;
        if (idleMoves > kMostMovesWithoutHand)
            throw std::runtime_error("he finds no hand to play any more");
        // While hands are missing, about one pass in ten brings a trouble, later one in two, so
        // that the rest of the troubles come soon. When there have been enough, he only makes
        // moves.
        if (_troubles == troubles || !Happens(_hands < hands ? 0.1f : 0.5f)) {
            Make(Moves());
            continue;
        }
        // The colons are needed: inside the class, Troubles() is the number of troubles so far.
        Make(::Troubles());
        // None to three moves while the trouble lasts.
        for (int moves = Chance.Range(0, 4); moves > 0; --moves)
            Make(Moves());
        EndTrouble();
        ++_troubles;
    }
}

void RestlessPlayer::Step(double seconds)
{
    for (double time = 0; time < seconds && !App::Get().HasQuit(); time += App::kFrame) {
        App::Get().Step(App::kFrame);
        WatchTables();
        // Locked only after the frame: the listener takes the same mutex when the client logs, and
        // a thread that locks a std::mutex twice hangs.
        const std::lock_guard lock(_mutex);
        // Emptied as it is thrown, so whoever catches it can go on stepping without getting it
        // again.
        if (!_exception.empty())
            throw std::runtime_error(std::exchange(_exception, {}));
    }
    // The client is replaced after the loop, not inside one of its own frames. Time that was left
    // of this step isn't made up for.
    if (App::Get().HasQuit()) {
        Note("has ended the game, and starts it again");
        Start();
    }
}

std::vector<SceneObject*> RestlessPlayer::WhatCanBeTapped()
{
    View::Get().Collect();
    std::vector<SceneObject*> objects;
    for (const Shown& shown : View::Get().List()) {
        const Button* const button = shown.Object->GetComponent<Button>();
        // A button decides alone: when it is disabled, TouchEvents or a Toggle on the same object
        // don't count.
        const bool answers = button ? button->IsEnabled()
                                    : shown.Object->GetComponent<TouchEvents>() || shown.Object->GetComponent<Toggle>();
        // The finger has to reach the object itself at its place, so whatever is covered by
        // something else drops out. An object listed twice in a row is taken once.
        if (answers && shown.Object->GetComponent<TouchBox>()
            && ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(*shown.Object)) == shown.Object
            && (objects.empty() || objects.back() != shown.Object))
            objects.push_back(shown.Object);
    }
    return objects;
}

static std::string PathOf(const SceneObject& object)
{
    const SceneObject* const above = object.Parent();
    return (above ? PathOf(*above) : "") + "/" + object.Name();
}

void RestlessPlayer::TapAnything()
{
    const std::vector<SceneObject*> objects = WhatCanBeTapped();
    // In 19 of 20 cases he answers the question with "No", or he would end the game far too often.
    // If "No" isn't in sight, he taps anything, as in the twentieth case.
    if (objects.empty() || (Client::FindText(Text(TextId::QuitQuestion)) && !Happens(0.05f) && TapText("No")))
        return;
    const SceneObject& object = *objects[size_t(Chance.Range(0, int(objects.size())))];
    Note("  " + PathOf(object));
    _client->Finger().Tap(object);
}

bool RestlessPlayer::TapText(const std::string& text)
{
    const SceneObject* const shown = Client::FindText(text);
    if (!shown)
        return false;
    Note("  " + text);
    // The place is tapped, not the object: a text need not take touches itself, and what does may
    // be the button around it.
    _client->Finger().Tap(ScriptedFinger::PlaceOf(*shown));
    return true;
}

// --- after a trouble

std::vector<Notify::HoldemTablePlayData> RestlessPlayer::TablesOnServer()
{
    std::vector<Notify::HoldemTablePlayData> tables;
    // PlayData gets the player's own uid, so each table comes as it is told to him.
    Servers().ForEachPlayer([&](Player& player) {
        const uint64_t uid = player.Account.Uid();
        for (const auto& table : Servers().Tables().Of(uid))
            tables.push_back(table->PlayData(uid));
    });
    return tables;
}

// None while it is built.
static const TableUI* ViewOf(uint32_t table)
{
    const HoldemTableCtrler* const controller = HoldemGameManager::Instance()->GetTableCtrler(table);
    // A table can have its controller before its view has a place in the space manager; until then
    // the index is negative.
    const bool isThere = controller && GameSpaceManager::Instance()->GetIndex(controller->tableUI()) >= 0;
    return isThere ? dynamic_cast<const TableUI*>(controller->tableUI()) : nullptr;
}

// Returns the first thing that is wrong, roughly from cause to effect: without a login the tables
// would differ as well, and the login is the better message.
std::optional<std::string> RestlessPlayer::WhatIsWrongHere()
{
    UIManager* const ui = UIManager::Instance();
    if (!GameClient::Instance()->gameLogin()->IsLoggedIn())
        return "he isn't logged in";
    if (ui->reloginObj()->IsActive())
        return "the sign of a login covers the screen";
    if (ui->commonLayer()->FindPart<Panel>("sceneloading")->Alpha() > 0)
        return "the screen is dark";
    std::vector<uint32_t> here = HoldemGameManager::Instance()->GetTableNumberList(), there;
    for (const auto& table : TablesOnServer())
        there.push_back(table.TableNumber);
    // Only the set of tables matters, not the order in which each side lists them: 7 3 and 3 7 are
    // equal.
    std::sort(here.begin(), here.end());
    std::sort(there.begin(), there.end());
    // Each number brings its own space, so an empty list leaves "he is at the tables, the server
    // says 3".
    const auto print = [](const std::vector<uint32_t>& numbers) {
        std::string text;
        for (const uint32_t number : numbers)
            text += " " + std::to_string(number);
        return text;
    };
    if (here != there)
        return "he is at the tables" + print(here) + ", the server says" + print(there);
    // ViewOf serves as the test itself: a null pointer counts as false. Without tables this holds,
    // too.
    if (!std::all_of(here.begin(), here.end(), &ViewOf))
        return "a table isn't built";
    const SceneType scene = SceneManager::Instance()->CurrScene();
    if (scene != (here.empty() ? SceneType::MainMenu : SceneType::HoldemGame))
        return "this is the wrong scene";
    if (WhatCanBeTapped().empty())
        return "nothing answers a touch";
    return std::nullopt;
}

void RestlessPlayer::EndTrouble()
{
    // Servers and network are brought back whatever the trouble was, so no trouble has to undo
    // itself.
    Servers().ComeBack();
    _client->SetNetwork("wifi");
    std::optional<std::string> wrong;
    // One look a second, and the first look that finds nothing wrong ends the wait. Step may throw
    // before that when a table shows something else than the server holds.
    for (int seconds = 0; seconds < kLongestWayBack; ++seconds) {
        Step(1);
        wrong = WhatIsWrongHere();
        if (!wrong)
            return;
        // A question can keep him from getting back, so he confirms it, at most once a second.
        const IPopup* const question = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::MsgOk);
        const SceneObject* const ok = question ? question->Object().Find("ok") : nullptr;
        if (ok && ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(*ok)) == ok)
            _client->Finger().Tap(*ok);
        else if (ok)
            _client->PressBack(); // something else lies above it
    }
    // The loop has run at least once and returns when nothing is wrong, so there is a reason here.
    throw std::runtime_error(*wrong);
}

// --- at the tables

static std::string Shown(const SceneObject& amount, const char* label)
{
    // A hidden amount reads as empty, just as Chips writes 0.
    return amount.IsActive() ? amount.FindPart<Label>(label)->Text() : "";
}

static std::string Shown(const CardUI& card)
{
    // These are the words of the server's side in DifferenceAt: nothing for no card, "back" for
    // one that lies face down.
    return card.IsDiscarded() ? "" : card.valid() ? card.cardStr() : "back";
}

// For bets and pots, which aren't shown at 0. Stacks go through ChipText directly, so a stack of 0
// has to be seen.
static std::string Chips(uint64_t amount) { return amount > 0 ? ChipText(amount) : ""; }

// Nothing when both are the same.
static std::string Compare(const std::string& what, const std::string& here, const std::string& there)
{
    // "5" here and "10" there for "pot" gives: pot: "5" instead of "10";
    return here == there ? "" : what + ": \"" + here + "\" instead of \"" + there + "\"; ";
}

static std::string DifferenceAt(
    const PlayerUI& seat, const Struct::PlayerData* player, const Notify::HoldemTablePlayData& table)
{
    const PlayerFrameUI* const frame = seat.playerFrame();
    const bool isTaken = frame && frame->Object().IsActive();
    // With nobody on one side there are only names to compare. Two empty sides are equal, and
    // somebody on one side alone is reported by his name.
    if (!isTaken || !player)
        return Compare("player", isTaken ? seat.player()->info().accountName : "", player ? *player->AccountName : "");
    const SceneObject& object = frame->Object();
    const bool isInTurn = object.FindPart<Sprite>("frame/plaque")->SpriteName() == "plaque_turn";
    std::string difference = Compare("name", object.FindPart<Label>("frame/name")->Text(), *player->AccountName)
        + Compare("stack", object.FindPart<Label>("frame/chip")->Text(), ChipText(player->StackMoney))
        + Compare("bet", Shown(*object.FindPart("betting/amount"), "text"), Chips(player->BetMoney))
        + Compare("turn", isInTurn ? "his" : "", table.CurrentBettingSeatNumber == player->SeatNumber ? "his" : "");
    // Who has folded is out of the hand, unless the server still tells his cards; then they have
    // to be seen.
    const bool isInHand = table.TableRoundState == int16_t(GameRound::Betting)
        && player->PlayerState == uint16_t(PlayerState::Play)
        && (player->PlayState != uint16_t(PlayerPlayState::Fold) || player->PocketCards);
    // Without cards from the server he is in the hand with two that lie face down.
    const std::string known = player->PocketCards.value_or("back back");
    const auto cards = SplitDroppingEmpty(known, " ");
    for (size_t i = 0; i < 2; ++i) {
        const CardUI& card = *object.FindPart<CardUI>(i == 0 ? "card/p1" : "card/p2");
        difference += Compare("card", Shown(card), isInHand ? std::string(cards[i]) : "");
    }
    return difference;
}

// The seat at which the dealer's button lies.
static std::string ShownDealer(const TableUI& view)
{
    const SceneObject& button = *view.FindPart("table/dealerbtn");
    const int seats = view.game()->maxPlayers();
    for (int seat = 0; seat < seats && button.IsActive(); ++seat) {
        // The button's places are listed by the seat's place in the view, uiIndex, which need not
        // be the seat's number.
        const auto place =
            GameScript::gameTableData->TryGetButtonData(view.tableUIID(), seats, view.GetPlayerUI(seat)->uiIndex());
        // Less than one unit away counts as there. A button between two places belongs to no seat,
        // and the result is empty.
        if ((place->pos - button.LocalPosition()).Length() < 1)
            return std::to_string(seat);
    }
    return "";
}

static std::string Difference(const TableUI& view, const Notify::HoldemTablePlayData& table)
{
    std::string difference =
        Compare("pot", Shown(*view.FindPart("table/pot"), "amount"), Chips(table.TablePotAmountMoney));
    // Compared only when the dealer's number belongs to a seat of the view.
    if (view.GetPlayerUI(table.TablePosition.Dealer))
        difference += Compare("dealer", ShownDealer(view), std::to_string(table.TablePosition.Dealer));
    const std::string dealt = table.TableCommunityCards.value_or("");
    const auto board = SplitDroppingEmpty(dealt, " ");
    // All five places are looked at: with three cards dealt, the fourth and fifth have to be
    // empty.
    for (size_t i = 0; i < 5; ++i) {
        const CardUI& card = *view.FindPart<CardUI>("table/commcards/c" + std::to_string(i + 1));
        difference += Compare("board", Shown(card), i < board.size() ? std::string(board[i]) : "");
    }
    for (int seat = 0; seat < view.game()->maxPlayers(); ++seat) {
        // Stays null for a free seat, so that somebody who has left but is still shown is found.
        const Struct::PlayerData* sitter = nullptr;
        for (const Struct::PlayerData& player : table.PlayersData)
            sitter = player.SeatNumber == seat ? &player : sitter;
        if (const std::string here = DifferenceAt(*view.GetPlayerUI(seat), sitter, table); !here.empty())
            difference += "at seat " + std::to_string(seat) + " " + here;
    }
    return difference;
}

void RestlessPlayer::WatchTables()
{
    // The map is built anew each frame. A table that is skipped below, or a lost login, forgets
    // its time at rest and starts again at 0.
    const auto before = std::exchange(_tables, {});
    if (!HoldemGameManager::Instance() || !GameClient::Instance()->gameLogin()->IsLoggedIn())
        return;
    // After a pause the messages of that time are handled one by one.
    const double frame = GameClient::Instance()->gameNetworkManager()->HasHandledAll() ? App::kFrame : 0;
    for (Notify::HoldemTablePlayData& table : TablesOnServer()) {
        const TableUI* const view = ViewOf(table.TableNumber);
        if (!view)
            continue;
        // The remaining time is taken out before the table is printed. It runs on by itself, and
        // with it State would differ from frame to frame and never come to rest.
        const bool isTurn = std::exchange(table.CurrentBettingRemainingMillisec, 0) > kEndOfTurn;
        WatchedTable now { PrintMessage(table) };
        const bool isBetweenHands = table.TableRoundState == int16_t(GameRound::Wait);
        if (const auto known = before.find(table.TableNumber); known != before.end()) {
            now.Still = known->second.State == now.State ? known->second.Still + frame : 0;
            now.IsPlayed = known->second.IsPlayed;
        }
        // Stays set through the pause after the hand until it is counted below.
        now.IsPlayed |= !isBetweenHands;
        // Otherwise winnings are on their way.
        if (now.Still > kLongestSettling && (isBetweenHands || isTurn)) {
            if (const std::string difference = Difference(*view, table); !difference.empty())
                throw std::runtime_error("table " + std::to_string(table.TableNumber) + " shows " + difference
                    + "\nThe server: " + now.State);
            // Counted once, and only after the comparison has passed: exchange clears the mark, so
            // the rest of the same pause adds nothing. In a turn the mark isn't touched.
            _hands += isBetweenHands && std::exchange(now.IsPlayed, false);
        }
        _tables.emplace(table.TableNumber, std::move(now));
    }
}
