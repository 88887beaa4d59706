#pragma once
#include <deque>
#include <optional>
#include <string>

class JsonValue;

enum class PurchaseAnswer { Buy, Cancel, Fail };

// Answers in the player's place, each used once. Where none is left, the player is asked.
//
//   {"alerts":["Yes"], "photos":["/tmp/me.png"], "purchases":["buy","cancel","fail"], "pushToken":"abc",
//    "network":"mobile"}
struct HostScript {
    HostScript() = default;
    explicit HostScript(const JsonValue& script); // throws when an answer is unknown

    std::deque<std::string> Alerts; // captions
    std::deque<std::string> Photos; // paths; an empty one cancels
    std::deque<PurchaseAnswer> Purchases;
    std::optional<std::string> PushToken; // without one, a registration stays unanswered
    std::optional<std::string> Network; // "wifi", "mobile" or "none", whatever the machine has
};
