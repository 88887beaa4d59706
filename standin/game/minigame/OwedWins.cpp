/*
 * Owe notes a win in the player's account and sets a timer; Pay empties the note before it moves
 * the chips, so a second call finds 0. Pay the old win before owing a new one, because Owe
 * overwrites it.
 */
#include "standin/game/minigame/OwedWins.h"

#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

OwedWins::OwedWins(StandIn& servers, OwedWin GamesAccount::*game)
    : _servers(servers)
    , _game(game)
{
    // Timers end with the process, so what they left unpaid is paid here.
    for (const PlayerAccount& account : servers.Accounts().All())
        Pay(account.Uid());
}

void OwedWins::Owe(uint64_t uid, uint64_t chips, double seconds)
{
    uint32_t round = 0;
    _servers.ChangeAccount(uid, [&](PlayerAccount& account) {
        OwedWin& win = account.Games.*_game;
        win.Chips = chips;
        // Raised for a win of 0 too: a timer from round 4 that finds round 5 pays nothing.
        round = ++win.Round;
    });
    _servers.After(seconds, [*this, uid, round]() mutable {
        const auto account = _servers.FindAccount(uid);
        if (account && (account->Games.*_game).Round == round)
            Pay(uid);
    });
}

uint64_t OwedWins::Pay(uint64_t uid)
{
    uint64_t chips = 0;
    _servers.ChangeAccount(
        uid, [&](PlayerAccount& account) { chips = std::exchange((account.Games.*_game).Chips, 0); });
    if (chips > 0)
        _servers.ChangeBankroll(uid, int64_t(chips));
    return chips;
}
