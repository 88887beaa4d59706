/*
 * Keeps one player's state, money and cards in step with what the table reports. Updates of state,
 * info or cards end in CheckState, which replaces a player state outside the known range when
 * there are signs of play.
 */
#include "table/model/HoldemPlayer.h"

#include "base/text/CleanText.h"
#include "engine/basics/Text.h"

PlayerInfoData::PlayerInfoData(const Struct::PlayerData& data)
    : playerUid(data.PlayerUid)
    , seatNumber(data.SeatNumber)
    , accountName(NameAtTable(data.AccountName.value_or("")))
    , avatarType(AvatarType(data.AvatarType))
    , avatarUrl(data.AvatarUrl.value_or(""))
    , playerState(PlayerState(data.PlayerState))
    , playState(PlayerPlayState(data.PlayState))
    , bettingAction(GameAction(data.BetAction))
    , tableItemIndex(data.TableItemIndex)
{
}

void HoldemPlayer::UpdateInfoData(PlayerInfoData info)
{
    _info = std::move(info);
    CheckState();
}

void HoldemPlayer::UpdatePlayerState(PlayerState state, PlayerPlayState playState)
{
    _info.playerState = state;
    _info.playState = playState;
    CheckState();
}

// Whatever a newer server calls it: who has a part in the hand, or cards, plays.
void HoldemPlayer::CheckState()
{
    // The state is cast from the server's number unchecked, so it can lie outside the enum's named
    // values. Without a part in the hand or cards it stays as it came.
    const bool isKnown = _info.playerState >= PlayerState::None && _info.playerState <= PlayerState::Standby;
    if (!isKnown && (_info.playState != PlayerPlayState::None || !_pocketCards[0].empty()))
        _info.playerState = PlayerState::Play;
}

void HoldemPlayer::UpdateBettingData(const BettingData& data)
{
    _info.bettingAction = data.action;
    _money = data.money;
}

void HoldemPlayer::UpdatePlayerCard(const std::string& cards)
{
    const auto pieces = SplitDroppingEmpty(cards, " ");
    // Cleared before the count is checked, so a short string also removes the old cards. From "Ah
    // Kd Qs" the first two are taken.
    _pocketCards = {};
    if (pieces.size() >= _pocketCards.size())
        std::copy_n(pieces.begin(), _pocketCards.size(), _pocketCards.begin());
    // Cards alone can turn an unknown state into Play.
    CheckState();
}

// The blinds stay as bets before the flop; each later street starts with none.
void HoldemPlayer::OnBettingRoundState(GameBettingRound round)
{
    if (round == GameBettingRound::Preflop)
        return;
    _info.bettingAction = GameAction::None;
    _money.betMoney = 0;
}

void HoldemPlayer::OnEndRoundState()
{
    _info.bettingAction = GameAction::None;
    _money.betMoney = 0;
    _pocketCards = {};
}
