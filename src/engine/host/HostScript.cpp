/*
 * Turns the JSON script into queues of answers and two optional settings. The texts are copied as
 * they stand; the purchases are parsed in the constructor, so an unknown one fails there and not
 * in the middle of a purchase.
 */
#include "engine/host/HostScript.h"

#include <stdexcept>

#include "engine/basics/EnumNames.h"
#include "engine/codec/JsonValue.h"

static std::deque<std::string> ReadTexts(const JsonValue& list)
{
    std::deque<std::string> texts;
    // Anything but a list counts as no answers.
    if (const auto* elements = list.AsList()) {
        for (const JsonValue& element : *elements)
            texts.push_back(element.Text());
    }
    return texts;
}

static std::optional<std::string> ReadText(const JsonValue& value)
{
    // An empty text is still an answer; only null means none.
    return value.IsNull() ? std::nullopt : std::optional(value.Text());
}

HostScript::HostScript(const JsonValue& script)
    : Alerts(ReadTexts(script["alerts"]))
    , Photos(ReadTexts(script["photos"]))
    , PushToken(ReadText(script["pushToken"]))
    , Network(ReadText(script["network"]))
{
    for (const std::string& name : ReadTexts(script["purchases"])) {
        const auto answer = ParseEnum<PurchaseAnswer>(name);
        if (!answer)
            throw std::invalid_argument("A purchase can't end with \"" + name + "\"");
        Purchases.push_back(*answer);
    }
}
