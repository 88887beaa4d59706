/*
 * Turns enum values into names and back, with a fixed fallback on both ways so that callers never
 * have to handle a failure.
 */
#include "ui/popup/PopupType.h"

#include "engine/basics/EnumNames.h"

template <class E> static E FromName(std::string_view name, bool ignoreCase, E otherwise)
{
    const auto found = ParseEnum<E>(name);
    // Without ignoreCase the spelling must match exactly: "shop" then gives the fallback, "Shop"
    // the value.
    return found && (ignoreCase || EnumName(*found) == name) ? *found : otherwise;
}

PopupType PopupType_CONVERTER::toType(std::string_view typeStr, bool ignoreCase)
{
    return FromName(typeStr, ignoreCase, PopupType::Max);
}

std::string PopupType_CONVERTER::toType(PopupType type)
{
    return EnumName(type < PopupType::None || type > PopupType::Max ? PopupType::Max : type);
}

PopupLayer PopupLayer_CONVERTER::toType(std::string_view typeStr, bool ignoreCase)
{
    return FromName(typeStr, ignoreCase, PopupLayer::Top);
}

std::string PopupLayer_CONVERTER::toType(PopupLayer layer)
{
    // Top is 9 and Notice 3, so the unused 4 to 8 also give "Top".
    return EnumName(layer < PopupLayer::Normal || layer > PopupLayer::Notice ? PopupLayer::Top : layer);
}
