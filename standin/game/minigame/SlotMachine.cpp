/*
 * A spin is decided as soon as it is asked for, but its win reaches the bankroll later. Play takes
 * the bet, lets SlotReels find the factor and leaves the win with OwedWins; End, the next Play,
 * the timer or a restart then pays it, whichever comes first. The day's total is kept in the
 * account beside its date and grows in Play already. Bets and reel strip are read once from the
 * content's tables, and without content the game isn't offered.
 */
#include "engine/basics/Random.h"
#include "protocol/MiniGameMessages.h"
#include "standin/game/Features.h"
#include "standin/game/NumberTable.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/minigame/OwedWins.h"
#include "standin/game/minigame/SlotReels.h"

namespace {
constexpr double kLongestSpin = 15; // seconds, then a win is paid without the player's word

uint64_t TodayWin(const Player& player)
{
    const GamesAccount& account = player.Account.Games;
    // A total from another day counts as 0, so nothing has to reset it at midnight.
    return account.SlotDate == Today() ? account.SlotTodayWin : 0;
}

class SlotMachine {
public:
    SlotMachine(StandIn& servers, const std::string& tables)
        : _servers(servers)
        , _wins(servers, &GamesAccount::Slot)
        , _bets(ReadNumbers(tables + "slot_machine_bet_money_info.csv", { "type", "bet_money" }))
        , _reels(ReadStrip(tables))
    {
    }

    Response::PlaySlotMachine Play(Player& player, const Request::PlaySlotMachine& request)
    {
        const auto refuse = [](ResultCode result) { return Response::PlaySlotMachine { .Result = int16_t(result) }; };
        const std::vector<uint64_t> bet { request.SlotMachineType, request.BetMoney };
        // Type and bet must stand together in one row of the table; a bet listed only for another
        // type is refused.
        if (std::find(_bets.begin(), _bets.end(), bet) == _bets.end())
            return refuse(ResultCode::InvalidParam);
        const uint64_t uid = player.Account.Uid();
        // Done before the bankroll is compared, so that the old win can help to cover the new bet,
        // and before Owe, which would overwrite it.
        _wins.Pay(uid); // his last spin's end was lost
        if (player.Account.Profile.Bankroll < request.BetMoney)
            return refuse(ResultCode::ShortMoney);
        player.ChangeBankroll(-int64_t(request.BetMoney));

        const SlotReels::Result result = _reels.Stop(_servers.Play().NextStops(_random, _reels.Stops()));
        // A bet of 100 with factor 25 wins 2500; factor 1 just returns the bet.
        const uint64_t win = result.Factor * request.BetMoney;
        _wins.Owe(uid, win, kLongestSpin);
        // The total comes before the date: with SlotDate already set to today, TodayWin would
        // carry yesterday's sum over.
        player.Account.Games.SlotTodayWin = TodayWin(player) + win;
        player.Account.Games.SlotDate = Today();
        Response::PlaySlotMachine answer { .Result = int16_t(ResultCode::Success),
            .SlotMachineType = request.SlotMachineType,
            .BetMoney = request.BetMoney,
            .PayTableIndex = result.PayRow,
            .WinMoney = win };
        for (const uint32_t row : result.Rows)
            answer.RealReelNums.Add(row);
        return answer;
    }

    Response::EndSlotMachine End(Player& player)
    {
        // Pay gives 0 for a lost spin and for a win that the timer has already paid, and neither
        // counts as SlotWon.
        if (_wins.Pay(player.Account.Uid()) > 0)
            ++player.Account.Achievements[Feat::SlotWon];
        return { .Result = int16_t(ResultCode::Success), .TodayWinMoney = TodayWin(player) };
    }

private:
    static SlotReels ReadStrip(const std::string& tables)
    {
        std::vector<uint64_t> strip;
        for (const auto& row : ReadNumbers(tables + "slot_machine_reel_info.csv", { "symbol" }))
            strip.push_back(row[0]);
        return SlotReels(std::move(strip));
    }

    StandIn& _servers;
    OwedWins _wins;
    const std::vector<std::vector<uint64_t>> _bets;
    const SlotReels _reels;
    Random _random;
};
} // namespace

void AddSlotMachine(StandIn& servers)
{
    if (servers.Content().empty())
        return;
    const auto machine = std::make_shared<SlotMachine>(servers, servers.Content() + "/tables/");
    servers.OnEntry([](Player& player) { player.Send(Notify::SlotMachineInfo { TodayWin(player) }); });
    servers.On<Request::PlaySlotMachine>(
        [machine](Player& player, const Request::PlaySlotMachine& request) { return machine->Play(player, request); });
    servers.On<Request::EndSlotMachine>(
        [machine](Player& player, const Request::EndSlotMachine&) { return machine->End(player); });
}
