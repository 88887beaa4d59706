#pragma once
#include "protocol/Message.h"

// The starting hands that the player means to play: one range for each HandRangeType, "AAAKsAKo".

namespace Request {
struct LoadHandRange {
    static constexpr Binding Wire { Category::REQUEST, Command(128) };
};

struct SaveHandRange {
    static constexpr Binding Wire { Category::REQUEST, Command(129) };

    Map<Text> HandRangeList; // the one range that is saved

    static void Fields(auto& self, auto&& field) { field(1, "HandRangeList", self.HandRangeList); }
};
} // namespace Request

namespace Response {
struct LoadHandRange {
    static constexpr Binding Wire { Category::RESPONSE, Command(128) };

    int16_t Result = 0;
    Map<Text> HandRangeList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "HandRangeList", self.HandRangeList);
    }
};

struct SaveHandRange {
    static constexpr Binding Wire { Category::RESPONSE, Command(129) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};
} // namespace Response

using HandRangeMessages =
    MessageList<Request::LoadHandRange, Request::SaveHandRange, Response::LoadHandRange, Response::SaveHandRange>;
