#include "tests/standin/player/RestlessPlayer.h"

#include <algorithm>
#include <stdexcept>

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "data/texts/TextId.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/Toggle.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "standin/game/CardRoom.h"
#include "standin/game/PlayerAccount.h"
#include "table/model/HoldemGameManager.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"
#include "tests/standin/player/Moves.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

static constexpr size_t kSteps = 50;
static constexpr int kMostMovesWithoutHand = 1500;
static constexpr double kLongestSettling = 1.8; // seconds until a table shows what a hand has led to
static constexpr int kLongestWayBack = 90; // seconds, with login, questions and lost answers

RestlessPlayer::RestlessPlayer(std::string folder, uint32_t seed)
    : Chance(seed)
    , _folder(std::move(folder))
    , _seed(seed)
{
    Random::Repeat(seed);
    _listener = EngineLog::AddListener([this](const std::string& message, const std::string& stack, LogKind kind) {
        const std::lock_guard lock(_mutex);
        if (kind == LogKind::Exception && _exception.empty())
            _exception = message + "\n" + stack;
    });
    Start();
}

RestlessPlayer::~RestlessPlayer() { EngineLog::RemoveListener(_listener); }

void RestlessPlayer::Start()
{
    _toCompare.clear();
    _rounds.clear();
    _client.reset();
    const bool isTablet = _seed % 2 == 0;
    _client.emplace(_folder, isTablet ? 1024 : 1280, isTablet ? 768 : 720, true);
    Servers().Play().StopThinking();
    if (!_client->WaitForMenu() && HoldemGameManager::Instance()->GetTableNumberList().empty())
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
    int place = chance.Range(0, sum);
    auto move = moves.begin();
    while ((place -= move->Weight) >= 0)
        ++move;
    return *move;
}

void RestlessPlayer::Make(const std::vector<Move>& moves)
{
    const Move& move = Choose(moves, Chance);
    Note(move.Name);
    move.Do(*this);
    Step(0.3);
}

void RestlessPlayer::Play(int hands, int troubles)
{
    int idleMoves = 0, lastHands = _hands;
    while (_hands < hands || _troubles < troubles) {
        idleMoves = std::exchange(lastHands, _hands) == _hands ? idleMoves + 1 : 0;
        if (idleMoves > kMostMovesWithoutHand)
            throw std::runtime_error("he finds no hand to play any more");
        if (_troubles == troubles || !Happens(_hands < hands ? 0.1f : 0.5f)) {
            Make(Moves());
            continue;
        }
        _toCompare.clear();
        Make(::Troubles());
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
        WatchHands();
        const std::lock_guard lock(_mutex);
        if (!_exception.empty())
            throw std::runtime_error(std::exchange(_exception, {}));
    }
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
        const bool answers = button ? button->IsEnabled()
                                    : shown.Object->GetComponent<TouchEvents>() || shown.Object->GetComponent<Toggle>();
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
    _client->Finger().Tap(ScriptedFinger::PlaceOf(*shown));
    return true;
}

// --- after a trouble

std::vector<RestlessPlayer::ServersTable> RestlessPlayer::TablesOnServer()
{
    std::vector<ServersTable> tables;
    Servers().ForEachPlayer([&](Player& player) {
        for (const auto& table : Servers().Tables().Of(player.Account.Uid()))
            tables.push_back({ table->Number(), table->Sitters() });
    });
    return tables;
}

std::optional<std::string> RestlessPlayer::WhatIsWrongHere()
{
    UIManager* const ui = UIManager::Instance();
    if (!GameClient::Instance()->gameLogin()->IsLoggedIn())
        return "he isn't logged in";
    if (ui->reloginObj()->IsActive())
        return "the sign of a login covers the screen";
    if (ui->commonLayer()->Find<Panel>("sceneloading")->Alpha() > 0)
        return "the screen is dark";
    std::vector<uint32_t> here = HoldemGameManager::Instance()->GetTableNumberList(), there;
    for (const ServersTable& table : TablesOnServer())
        there.push_back(table.Number);
    std::sort(here.begin(), here.end());
    std::sort(there.begin(), there.end());
    const auto print = [](const std::vector<uint32_t>& numbers) {
        std::string text;
        for (const uint32_t number : numbers)
            text += " " + std::to_string(number);
        return text;
    };
    if (here != there)
        return "he is at the tables" + print(here) + ", the server says" + print(there);
    const SceneType scene = SceneManager::Instance()->CurrScene();
    if (scene != (here.empty() ? SceneType::MainMenu : SceneType::HoldemGame))
        return "this is the wrong scene";
    if (WhatCanBeTapped().empty())
        return "nothing answers a touch";
    return std::nullopt;
}

void RestlessPlayer::EndTrouble()
{
    Servers().ComeBack();
    _client->SetNetwork("wifi");
    std::optional<std::string> wrong;
    for (int seconds = 0; seconds < kLongestWayBack; ++seconds) {
        Step(1);
        wrong = WhatIsWrongHere();
        if (!wrong)
            return;
        const IPopup* const question = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::MsgOk);
        const SceneObject* const ok = question ? question->Object().Find("ok") : nullptr;
        if (ok && ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(*ok)) == ok)
            _client->Finger().Tap(*ok);
        else if (ok)
            _client->PressBack(); // something else lies above it
    }
    throw std::runtime_error(*wrong);
}

// --- after a hand

// None while it is built, or another one is in view.
static const TableUI* ViewOf(uint32_t table)
{
    const HoldemTableCtrler* const controller = HoldemGameManager::Instance()->GetTableCtrler(table);
    const auto* const view = controller ? dynamic_cast<const TableUI*>(controller->tableUI()) : nullptr;
    return view && view->Object().IsActiveInScene() && view->GetPlayerUI(0) ? view : nullptr;
}

void RestlessPlayer::WatchHands()
{
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    if (!tables)
        return;
    for (const uint32_t number : tables->GetTableNumberList()) {
        const int round = int(tables->GetTableData(number)->tableRoundState());
        const int before = std::exchange(_rounds[number], round);
        if (round == int(GameRound::Wait) && before > int(GameRound::Wait))
            _toCompare.emplace(number, Clock::RealTime());
    }
    if (_toCompare.empty())
        return;
    for (const ServersTable& table : TablesOnServer()) {
        const TableUI* const view = ViewOf(table.Number);
        if (!view)
            _toCompare.erase(table.Number);
        if (!_toCompare.contains(table.Number))
            continue;
        const std::string difference = Difference(*view, table);
        if (difference.empty()) {
            _toCompare.erase(table.Number);
            ++_hands;
        } else if (_rounds[table.Number] != int(GameRound::Wait)) { // the next hand has begun
            if (Clock::RealTime() - _toCompare[table.Number] > kLongestSettling)
                throw std::runtime_error("after a hand at table " + std::to_string(table.Number) + " " + difference);
            _toCompare.erase(table.Number); // he came back just before
        }
    }
}

std::string RestlessPlayer::Difference(const TableUI& view, const ServersTable& table)
{
    if (view.Object().Find("table/pot")->IsActive())
        return "there is a pot";
    for (int seat = 0; seat < view.game()->maxPlayers(); ++seat) {
        const auto player = std::find_if(table.Players.begin(), table.Players.end(),
            [seat](const Struct::PlayerData& one) { return one.SeatNumber == seat; });
        const PlayerFrameUI* const frame = view.GetPlayerUI(seat)->playerFrame();
        const std::string where = "seat " + std::to_string(seat);
        if ((player != table.Players.end()) != (frame && frame->Object().IsActive()))
            return where + (frame ? " has somebody" : " has nobody");
        if (!frame)
            continue;
        const std::string& stack = frame->Object().Find<Label>("frame/chip")->Text();
        if (stack != ChipText(player->StackMoney))
            return where + " has " + stack + ", not " + ChipText(player->StackMoney);
        if (frame->Object().Find<Label>("frame/name")->Text() != player->AccountName)
            return where + " has another's name";
        if (frame->Object().Find("betting/amount")->IsActive())
            return where + " has a bet";
    }
    return "";
}
