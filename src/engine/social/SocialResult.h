#pragma once
#include <optional>
#include <string>

#include "engine/codec/JsonValue.h"
#include "engine/time/DateTime.h"

// How a call to the social network ended.
struct SocialResult {
    std::optional<std::string> Error; // an empty text is an error, too
    JsonValue Values; // the answer, an object; null when there is none
    bool IsCancelled = false;
    bool IsShare = false;

    struct Token {
        std::string Text; // a secret
        std::string UserId;
        UtcDateTime ExpiresAt;
    };
    std::optional<Token> AccessToken; // of a login
};
