/*
 * Turns game values into words by way of Text, so the result follows the language at the time of
 * the call. Items take two steps: the item data give the name index, and the item texts give the
 * name for it.
 */
#include "data/texts/ValueToString.h"

#include "data/GameScript.h"
#include "data/tables/ItemScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/TextId.h"

std::string ValueToString::GameActionToString(GameAction action)
{
    switch (action) {
    case GameAction::BigBlindBet:
        return Text(TextId::BigBlind);
    case GameAction::SmallBlindBet:
        return Text(TextId::SmallBlind);
    case GameAction::Allin:
        return Text(TextId::Allin);
    case GameAction::Ante:
        return Text(TextId::Ante);
    case GameAction::Bet:
        return Text(TextId::Bet);
    case GameAction::Call:
        return Text(TextId::Call);
    case GameAction::Check:
        return Text(TextId::Check);
    case GameAction::Fold:
        return Text(TextId::Fold);
    case GameAction::Raise:
        return Text(TextId::Raise);
    default:
        return "";
    }
}

std::string ValueToString::CombinationToString(HandType type)
{
    // Hands count the highest straight flush as one more type, which has a name of its own.
    if (int32_t(type) == int32_t(HandType::StraightFlush) + 1)
        return Text(TextId::RoyalFlush);
    // Has to come after the check for the royal flush, whose number lies beyond StraightFlush and
    // would be turned away here.
    if (type < HandType::HighCard || type > HandType::StraightFlush)
        return "";
    // The hand's number is an offset from the first text id: type 2 gives HighCard + 2. This needs
    // the types to count from 0 and the text ids to follow in the same order without gaps.
    return Text(TextId(int32_t(TextId::HighCard) + int32_t(type)));
}

std::string ValueToString::GameSpeedToString(GameSpeed speed)
{
    switch (speed) {
    case GameSpeed::Max:
        return Text(TextId::AnySpeed);
    case GameSpeed::Fast:
        return Text(TextId::Fast);
    case GameSpeed::Normal:
        return Text(TextId::Normal);
    default:
        return "";
    }
}

std::string ValueToString::ItemToString(uint32_t itemIdx)
{
    // The game data must be loaded by now, as the item table is used without asking whether it is
    // there.
    const ItemScript& items = *GameScript::itemData;
    return items.Exists(itemIdx) ? GameScript::itemStringData->GetName(items.GetNameIdx(itemIdx))
                                 : Text(TextId::NewItem);
}
