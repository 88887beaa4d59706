/*
 * Keeps the latest known state of a table in plain members and hands it out through the read-only
 * overrides, so that readers get const players while the controller works on the mutable
 * HoldemPlayer. Nothing here raises an event, so whoever calls a writing method has to tell the
 * view afterwards. The table's fixed terms come from the TableInfo given at construction; the rest
 * arrives through the Join, Leave and Update methods.
 */
#pragma once
#include "table/model/HoldemPlayer.h"

// Everything that is known of one joined table. It holds data only: the controller writes it and tells the view.
class HoldemTable final : public IHoldemTableData {
public:
    explicit HoldemTable(TableInfo info)
        : _info(std::move(info))
    {
    }

    // --- to be read
    uint32_t tableNumber() const override { return _info.tableNumber; }
    // This and the four getters below dereference the condition without a check, so the TableInfo
    // must bring one.
    Poker pokerType() const override { return _info.condition->Game(); }
    GameRule rule() const override { return _info.condition->Rule(); }
    int32_t buyinIdx() const override { return _info.condition->BuyinIdx(); }
    int32_t maxPlayers() const override { return int32_t(_info.condition->Players()); }
    GameSpeed speed() const override { return _info.condition->Speed(); }
    const CommunityCards& commCards() const override { return _commCards; }
    GameRound tableRoundState() const override { return _tableRoundState; }
    GameBettingRound tableBettingRoundState() const override { return _tableBettingRoundState; }
    const TablePositionData& tablePosition() const override { return _tablePosition; }
    const TableBlindMoneyData& tableBlindMoney() const override { return _tableBlindMoney; }
    Money potMoney() const override { return _potMoney; }
    PlayerPtr myPlayer() const override { return _myPlayer; }
    // Builds a new vector on each call, so a caller may let players leave while looping over the
    // result.
    std::vector<PlayerPtr> players() const override { return { _players.begin(), _players.end() }; }
    PlayerPtr GetPlayerData(uint64_t playerUid) const override { return GetPlayer(playerUid); }
    PlayerPtr GetPlayerDataBySeatNumber(int32_t seat) const override { return GetPlayerBySeatNumber(seat); }
    Money highestBetMoney() const override { return _highestBetMoney; }
    Turn TryGetCurrentBettingData() const override;
    int32_t GetClosestPlayerSeatNumber(int32_t startSeatNumber) const override;

    // --- for the controller
    std::shared_ptr<HoldemPlayer> GetPlayer(uint64_t playerUid) const;
    std::shared_ptr<HoldemPlayer> GetPlayerBySeatNumber(int32_t seatNumber) const;

    void JoinPlayer(const PlayerInfoData& info, const PlayerMoneyData& money, bool isMyPlayer);
    void LeavePlayer(uint64_t playerUid);

    void UpdatePot(Money amount) { _potMoney = amount; }
    void UpdateHighestBetMoney(Money amount) { _highestBetMoney = amount; }
    void UpdateTablePosition(const TablePositionData& position) { _tablePosition = position; }
    void UpdateTableBlindMoney(const TableBlindMoneyData& blinds) { _tableBlindMoney = blinds; }
    // A new street clears the bets, the end of a hand everything that belonged to it but the stacks.
    void UpdateTableRoundState(GameRound round, GameBettingRound bettingRound);
    // startMillisec of the turn are gone already.
    void UpdateBeginBetting(int32_t seatNumber, int32_t startMillisec, int32_t totalWaitMillisec);
    // Resets the whole turn, which also lets go of the player it pointed to.
    void UpdateCloseBettingRound() { _turn = {}; }
    void UpdatePlayerBetting(uint64_t playerUid, const BettingData& data);
    void UpdatePlayerPocketCard(const std::vector<PlayerCardData>& cards);
    void UpdateCommunityCard(const std::string& cards);

private:
    struct RunningTurn {
        std::shared_ptr<HoldemPlayer> player;
        double reportedAt = 0; // real time
        // What had gone when the turn was reported, and its full length: with a limit of 15000 and
        // 9000 remaining the controller passes 6000 and 15000.
        int32_t startMillisec = 0, totalWaitMillisec = 0;
    };

    TableInfo _info;
    // Shared, because a PlayerPtr handed out earlier must outlive the player's seat.
    std::vector<std::shared_ptr<HoldemPlayer>> _players;
    std::shared_ptr<HoldemPlayer> _myPlayer;
    RunningTurn _turn;
    GameRound _tableRoundState = GameRound::None;
    GameBettingRound _tableBettingRoundState = GameBettingRound::None;
    TablePositionData _tablePosition;
    TableBlindMoneyData _tableBlindMoney;
    CommunityCards _commCards;
    Money _potMoney, _highestBetMoney;
};
