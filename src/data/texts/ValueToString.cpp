#include "data/texts/ValueToString.h"

#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"

static std::string TextOf(int32_t index)
{
    const ClientStringScript* const texts = LanguageManager::Instance()->stringTable();
    return texts ? texts->GetString(index) : "";
}

std::string ValueToString::GameActionToString(GameAction action)
{
    switch (action) {
    case GameAction::BigBlindBet:
        return TextOf(15);
    case GameAction::SmallBlindBet:
        return TextOf(16);
    case GameAction::Allin:
        return TextOf(34);
    case GameAction::Ante:
        return TextOf(35);
    case GameAction::Bet:
        return TextOf(36);
    case GameAction::Call:
        return TextOf(37);
    case GameAction::Check:
        return TextOf(38);
    case GameAction::Fold:
        return TextOf(39);
    case GameAction::Raise:
        return TextOf(40);
    default:
        return "";
    }
}

std::string ValueToString::CombinationToString(HandType type)
{
    if (type < HandType::HighCard || type > HandType::StraightFlush)
        return "";
    return TextOf(25 + int32_t(type));
}

std::string ValueToString::GameSpeedToString(GameSpeed speed)
{
    switch (speed) {
    case GameSpeed::Max:
        return TextOf(41);
    case GameSpeed::Fast:
        return TextOf(42);
    case GameSpeed::Normal:
        return TextOf(43);
    default:
        return "";
    }
}
