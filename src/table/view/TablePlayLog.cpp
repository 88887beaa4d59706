/*
 * Turns table events into lines of text for the chat window. Each SetPlayLog method builds its
 * line from the event's data, with card codes and amounts made readable by the helpers above the
 * class's methods, and hands it to Write, which drops it when there is no chat. Joining and
 * leaving go as chat messages instead, under the player's own name. The result lines also read the
 * table's players, so Init must have set the table before them.
 */
#include "table/view/TablePlayLog.h"

#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/Text.h"

// Goes with the notes on joining and leaving; the lines of play are passed on without an alpha.
static constexpr float kNoteAlpha = 0.5f;

static std::string Speaker(const IHoldemPlayerData& player) { return "[" + player.info().accountName + "] "; }

static std::string Amount(Money money) { return money.ToString(",", Money::Unit::Maximum, 1, 1); }

// "Th" is a ten with the sign of hearts.
static std::string GetPlayLogCardString(std::string_view card)
{
    static constexpr std::pair<char, TextId> kSuits[] = { { 'd', TextId::Diamonds }, { 's', TextId::Spades },
        { 'h', TextId::Hearts }, { 'c', TextId::Clubs } };
    if (card.empty())
        return "";
    // The first letter is the rank and the second the suit, so "Td" gives 10 and the sign of
    // diamonds. A missing or unknown suit leaves the rank alone.
    std::string text = card[0] == 'T' ? "10" : std::string(1, card[0]);
    for (const auto& [suit, sign] : kSuits) {
        if (card.size() > 1 && card[1] == suit)
            text += Text(sign);
    }
    return text;
}

void TablePlayLog::Init(TablePtr table, Ref<ITableChat> chat)
{
    _table = std::move(table);
    _chat = chat;
}

void TablePlayLog::Write(const std::string& text, PlayLogType type) const
{
    if (_chat)
        _chat->AddPlayLogText(text, type);
}

void TablePlayLog::SetPlayLogGameRound(GameRound round) const
{
    // Other rounds write nothing here; the streets are told by SetPlayLogCommCard.
    if (round == GameRound::StartRound || round == GameRound::Showdown)
        Write(Text(round == GameRound::StartRound ? TextId::NewHand : TextId::Showdown), PlayLogType::type3);
}

void TablePlayLog::SetPlayLogGmaeAction(const BettingData& data) const
{
    const std::string text = Speaker(*data.player) + ValueToString::GameActionToString(data.action);
    switch (data.action) {
    case GameAction::Check:
    // No money moves with these two, so the line ends after the action.
    case GameAction::Fold:
        return Write(text, PlayLogType::type1);
    case GameAction::Allin:
    case GameAction::SmallBlindBet:
    case GameAction::BigBlindBet:
    case GameAction::Ante:
    case GameAction::Bet:
    case GameAction::Call:
    case GameAction::Raise:
        return Write(text + "($" + Amount(data.money.betMoney) + ")", PlayLogType::type2);
    default:
        return;
    }
}

void TablePlayLog::SetPlayLogCommCard(const std::string& cards) const
{
    const auto pieces = SplitDroppingEmpty(cards, " ");
    // The number of open cards tells the street: "Ah Kd 2c 7s" has four, so it is the turn. Other
    // counts than three to five write nothing.
    if (pieces.size() < 3 || pieces.size() > 5)
        return;
    std::string text = Text(pieces.size() == 3      ? TextId::Flop
                               : pieces.size() == 4 ? TextId::Turn
                                                    : TextId::River)
        + " ";
    for (const auto& card : pieces)
        text += GetPlayLogCardString(card) + " ";
    Write(text, PlayLogType::type3);
}

void TablePlayLog::SetPlayLogGameResult(const std::vector<PlayerResultData>& results) const
{
    // Goes through the players and not the results, so that one who stayed in and won nothing gets
    // a line too.
    for (const PlayerPtr& player : _table->players()) {
        if (player->info().playerState != PlayerState::Play || player->info().playState == PlayerPlayState::Fold)
            continue;
        std::string text = Speaker(*player);
        const PocketCards& cards = player->pocketCards();
        if (!cards[0].empty() && !cards[1].empty())
            text += "(" + GetPlayLogCardString(cards[0]) + "," + GetPlayLogCardString(cards[1]) + ")";
        Money won; // of all pots
        for (const PlayerResultData& result : results) {
            // The same seat may have several results: 300 from one pot and 200 from another are
            // told as one win of 500.
            if (result.seatNumber == player->info().seatNumber)
                won = won + result.potAmountMoney;
        }
        if (won != 0)
            text += " WIN $" + Amount(won);
        Write(text, PlayLogType::type3);
    }
}

void TablePlayLog::NotePlayer(const IHoldemPlayerData& player, bool hasJoined) const
{
    if (_chat) {
        _chat->AddChatMessage({ player.info().accountName, Text(hasJoined ? TextId::HasJoined : TextId::HasLeft),
                                  player.info().playerUid },
            kNoteAlpha);
    }
}
