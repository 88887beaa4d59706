#include "tests/standin/player/Moves.h"

#include "engine/view/ScreenInfo.h"
#include "protocol/TableMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"
#include "table/model/SeatRequest.h"
#include "tests/standin/player/RestlessPlayer.h"

// A feature whose screens are reached by tapping needs no line here: he finds them. What happens to it from outside is
// a trouble, what takes more than a tap is a move.

static void JoinTable(RestlessPlayer& player)
{
    RequestSeat(Request::JoinGame { .Type = int16_t(Poker::Holdem),
        .Rule = int16_t(GameRule::RingGame),
        .Players = int16_t(player.Happens(0.5f) ? GamePlayers::Nine : GamePlayers::Five),
        .Speed = int16_t(GameSpeed::Fast),
        .BuyinIdx = -1,
        .SeatNumber = -1 });
}

static void Flick(RestlessPlayer& player)
{
    const float width = float(ScreenInfo::Width()), height = float(ScreenInfo::Height()) / 2;
    const bool isLeft = player.Happens(0.5f);
    player.Game().Finger().Flick(
        { width * (isLeft ? 0.8f : 0.2f), height }, { width * (isLeft ? 0.2f : 0.8f), height });
}

static void Speak(RestlessPlayer& player)
{
    for (const char* const word : { "Check", "Call", "Fold" }) {
        if (player.TapText(word))
            return;
    }
}

const std::vector<Move>& Moves()
{
    static const std::vector<Move> moves {
        { "waits", 6, [](RestlessPlayer& player) { player.Step(player.Chance.Range(0.5f, 6.0f)); } },
        { "taps something", 10, &RestlessPlayer::TapAnything },
        { "speaks", 8, &Speak },
        { "plays now", 4, [](RestlessPlayer& player) { player.TapText("Play now"); } },
        { "joins a table", 1, &JoinTable },
        { "flicks", 2, &Flick },
        { "types", 1,
            [](RestlessPlayer& player) { player.Game().Finger().Type("4 clubs; \xEB\x9E\xA8\xED\x94\x84"); } },
        { "presses back", 4, [](RestlessPlayer& player) { player.Game().PressBack(); } },
    };
    return moves;
}

// The seat is gone when he is back.
static void LoseSeatWhileAway(RestlessPlayer& player)
{
    player.Servers().ForEachPlayer([&player](Player& one) {
        const uint64_t uid = one.Account.Uid();
        one.Disconnect();
        for (const auto& table : player.Servers().Tables().Of(uid))
            table->Leave(uid);
    });
}

static void LoseNetwork(RestlessPlayer& player)
{
    player.Game().SetNetwork("none");
    player.Servers().GoAway();
    player.Step(player.Chance.Range(0.2f, 20.0f));
    player.Servers().ComeBack();
    player.Game().SetNetwork(player.Happens(0.5f) ? "mobile" : "wifi");
}

static void SpoilAnswer(RestlessPlayer& player, AnswerScript& answers)
{
    switch (player.Chance.Range(0, 4)) {
    case 0:
        return answers.Delay(player.Chance.Range(1, 12));
    case 1:
        return answers.Silence();
    case 2:
        return answers.Refuse(ResultCode::Fail);
    default:
        return answers.Cut();
    }
}

// As on another day: who had chosen to stay away for a while chooses again.
static void ChangeEvents(RestlessPlayer& player)
{
    player.Servers().ForEachPlayer([](Player& one) {
        one.Account.Events.AgainType = 0;
        one.Account.Events.AgainDate = "";
    });
    for (const EventCode event : { EventCode::DoOverAgain, EventCode::ValentinesDay }) {
        player.Servers().EndEvent(event);
        if (player.Happens(0.7f))
            player.Servers().StartEvent(event);
    }
}

// Between phone and tablet, as a device unfolds or shares its screen.
static void ChangeWindow(RestlessPlayer& player)
{
    static constexpr std::pair<int, int> kSizes[] = { { 1280, 720 }, { 2400, 1080 }, { 1024, 768 } };
    const auto [width, height] = kSizes[player.Chance.Range(0, int(std::size(kSizes)))];
    ScreenInfo::SetSize(width, height);
}

const std::vector<Move>& Troubles()
{
    static const std::vector<Move> troubles {
        { "puts the game away", 4, [](RestlessPlayer& player) { player.Game().Pause(player.Chance.Range(1, 20)); } },
        { "comes back much later", 2,
            [](RestlessPlayer& player) { player.Game().Pause(player.Chance.Range(60, 300)); } },
        { "the connection is cut", 4,
            [](RestlessPlayer& player) { player.Servers().ForEachPlayer([](Player& one) { one.Disconnect(); }); } },
        { "the network is gone for a while", 2, &LoseNetwork },
        { "goes on over another network", 1, [](RestlessPlayer& player) { player.Game().SetNetwork("mobile"); } },
        { "an answer doesn't come as it should", 4,
            [](RestlessPlayer& player) { SpoilAnswer(player, player.Servers().Game()); } },
        { "nor one to a login", 2,
            [](RestlessPlayer& player) {
                SpoilAnswer(player, player.Servers().Login());
                player.Servers().ForEachPlayer([](Player& one) { one.Disconnect(); });
            } },
        { "loses his seats while he is away", 2, &LoseSeatWhileAway },
        { "events begin and end", 2, &ChangeEvents },
        { "the window changes", 2, &ChangeWindow },
        { "joins and is cut off", 2,
            [](RestlessPlayer& player) {
                JoinTable(player);
                player.Step(player.Chance.Range(0.0f, 1.5f));
                player.Servers().ForEachPlayer([](Player& one) { one.Disconnect(); });
            } },
    };
    return troubles;
}
