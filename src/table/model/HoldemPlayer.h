/*
 * Holds what a table knows of one seated player and offers it read-only through IHoldemPlayerData,
 * while HoldemTable changes it through the Update and On methods. The getters return references
 * into the object, so they show later updates and end with it.
 */
#pragma once
#include "table/model/HoldemUIEvent.h"
#include "table/model/IHoldemTableData.h"

class HoldemPlayer final : public IHoldemPlayerData {
public:
    HoldemPlayer(PlayerInfoData info, PlayerMoneyData money, bool isMyPlayer)
        : _info(std::move(info))
        , _money(money)
        , _isMyPlayer(isMyPlayer)
    {
        // No cards are dealt yet, so an unknown state becomes Play here only through playState.
        CheckState();
    }

    bool isMyPlayer() const override { return _isMyPlayer; }
    const PlayerInfoData& info() const override { return _info; }
    const PlayerMoneyData& money() const override { return _money; }
    const PocketCards& pocketCards() const override { return _pocketCards; }

    void UpdateInfoData(PlayerInfoData info);
    void UpdateTableItem(uint32_t itemIndex) { _info.tableItemIndex = itemIndex; }
    void UpdateMoneyData(PlayerMoneyData money) { _money = money; }
    void UpdatePlayerState(PlayerState state, PlayerPlayState playState);
    // Clears the last action but keeps the bet, which belongs to the street and not to the turn.
    void UpdateBeginBetting() { _info.bettingAction = GameAction::None; }
    void UpdateBettingData(const BettingData& data);
    // "Ah Kd"; fewer than two cards are none.
    void UpdatePlayerCard(const std::string& cards);
    void OnBettingRoundState(GameBettingRound round);
    void OnEndRoundState();

private:
    void CheckState();

    PlayerInfoData _info;
    PlayerMoneyData _money;
    bool _isMyPlayer;
    PocketCards _pocketCards;
};
