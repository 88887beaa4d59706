/*
 * Models one table: who sits where, the cards, the pot and whose turn it is. Messages change it
 * through the Join, Leave and Update methods, which pass a player's share on to HoldemPlayer. The
 * turn is stored as reported, with the time of the report, and its remaining time is worked out
 * when asked.
 */
#include "table/model/HoldemTable.h"

#include "base/log/LogWriter.h"
#include "engine/basics/Text.h"
#include "engine/core/Clock.h"

// The client counts a turn shorter than the server does, so that an answer in the last moment still arrives.
static constexpr int32_t kTurnMarginMillisec = 500;

std::shared_ptr<HoldemPlayer> HoldemTable::GetPlayer(uint64_t playerUid) const
{
    for (const auto& player : _players) {
        if (player->info().playerUid == playerUid)
            return player;
    }
    return nullptr;
}

std::shared_ptr<HoldemPlayer> HoldemTable::GetPlayerBySeatNumber(int32_t seatNumber) const
{
    for (const auto& player : _players) {
        if (player->info().seatNumber == seatNumber)
            return player;
    }
    return nullptr;
}

void HoldemTable::JoinPlayer(const PlayerInfoData& info, const PlayerMoneyData& money, bool isMyPlayer)
{
    // The seat decides: the same player there is refreshed in place, so pointers to him stay
    // valid, while another one is refused until the seat is free.
    if (const auto seated = GetPlayerBySeatNumber(info.seatNumber)) {
        if (seated->info().playerUid != info.playerUid) {
            LogWriter::WriteErrorAll("[Game] already exist player calling OnJoingPlayer: {}", info.playerUid);
            return;
        }
        seated->UpdateInfoData(info);
        seated->UpdateMoneyData(money);
        return;
    }
    _players.push_back(std::make_shared<HoldemPlayer>(info, money, isMyPlayer));
    if (isMyPlayer)
        _myPlayer = _players.back();
}

void HoldemTable::LeavePlayer(uint64_t playerUid)
{
    const auto player = GetPlayer(playerUid);
    if (player == _myPlayer)
        _myPlayer = nullptr;
    std::erase(_players, player);
}

void HoldemTable::UpdateTableRoundState(GameRound round, GameBettingRound bettingRound)
{
    _tableRoundState = round;
    _tableBettingRoundState = bettingRound;
    if (round == GameRound::EndRound) {
        // The turn goes too, so a countdown doesn't run on into the next hand.
        _commCards = {};
        _potMoney = 0;
        _turn.player = nullptr;
        for (const auto& player : _players)
            player->OnEndRoundState();
    } else if (round == GameRound::Betting) {
        for (const auto& player : _players)
            player->OnBettingRoundState(bettingRound);
    }
}

void HoldemTable::UpdateBeginBetting(int32_t seatNumber, int32_t startMillisec, int32_t totalWaitMillisec)
{
    // The margin comes off the total, not below 0: 15000 ms become 14500. An empty seat leaves no
    // player, which means no turn.
    _turn = { GetPlayerBySeatNumber(seatNumber), Clock::RealTime(), startMillisec,
        std::max(totalWaitMillisec - kTurnMarginMillisec, 0) };
    if (_turn.player)
        _turn.player->UpdateBeginBetting();
}

IHoldemTableData::Turn HoldemTable::TryGetCurrentBettingData() const
{
    if (!_turn.player)
        return {};
    const int64_t since = int64_t((Clock::RealTime() - _turn.reportedAt) * 1000);
    // With 14500 in total, 2000 gone at the report and 3000 since, 9500 remain, returned as 9.5
    // seconds. Once time is up the flag is false and the rest 0, but the player is still named.
    const int64_t remaining = _turn.totalWaitMillisec - _turn.startMillisec - since;
    return { remaining > 0, _turn.player, float(std::max<int64_t>(remaining, 0)) / 1000,
        float(_turn.totalWaitMillisec) / 1000 };
}

int32_t HoldemTable::GetClosestPlayerSeatNumber(int32_t startSeatNumber) const
{
    const int32_t seats = maxPlayers();
    if (startSeatNumber < 0 || seats == 0)
        return -1;
    for (int32_t i = 0; i < seats; ++i) {
        // Wraps around the table and tries the start first: with 6 seats and start 4 the order is
        // 4, 5, 0, 1, 2, 3.
        const int32_t seat = (startSeatNumber + i) % seats;
        if (GetPlayerBySeatNumber(seat))
            return seat;
    }
    return -1;
}

void HoldemTable::UpdatePlayerBetting(uint64_t playerUid, const BettingData& data)
{
    const auto player = GetPlayer(playerUid);
    if (!player)
        return;
    player->UpdateBettingData(data);
    if (_turn.player == player) // after a street's last action nobody's begins
        _turn.player = nullptr;
}

void HoldemTable::UpdatePlayerPocketCard(const std::vector<PlayerCardData>& cards)
{
    for (const PlayerCardData& card : cards) {
        // Cards for someone not seated here are skipped.
        if (const auto player = GetPlayer(card.playerUid))
            player->UpdatePlayerCard(card.cardStr);
    }
}

void HoldemTable::UpdateCommunityCard(const std::string& cards)
{
    const auto pieces = SplitDroppingEmpty(cards, " ");
    _commCards = {};
    // The string replaces the whole board: after a flop the places left over stay empty, and cards
    // beyond the array's size are dropped.
    std::copy_n(pieces.begin(), std::min(pieces.size(), _commCards.size()), _commCards.begin());
}
