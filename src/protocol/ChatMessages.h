#pragma once
#include "protocol/Message.h"

// What is said at a table, and what its dealer gives away.

namespace Request {
// Notify::ChatMessage brings the line to everybody at the table, its sender included.
struct SendChat {
    static constexpr Binding Wire { Category::REQUEST, Command(83) };

    int16_t Type = 0; // 0 for table chat
    Text Param; // the table's number as text
    Text Message;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "Param", self.Param);
        field(3, "Message", self.Message);
    }
};
} // namespace Request

namespace Response {
struct SendChat {
    static constexpr Binding Wire { Category::RESPONSE, Command(83) };

    int16_t Result = 0;
    int16_t Type = 0;
    Text Param;
    Text Message;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "Type", self.Type);
        field(3, "Param", self.Param);
        field(4, "Message", self.Message);
    }
};
} // namespace Response

namespace Notify {
struct ChatMessage {
    static constexpr Binding Wire { Category::NOTIFY, Command(84) };

    int16_t Type = 0; // 0 for table chat
    uint64_t UniqueID = 0;
    Text AccountName;
    Text Param; // the table's number as text
    Text Message;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "UniqueID", self.UniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "Param", self.Param);
        field(5, "Message", self.Message);
    }
};

struct GiftTableItemByDealer {
    static constexpr Binding Wire { Category::NOTIFY, Command(141) };

    uint32_t ItemIndex = 0;
    uint32_t TableNumber = 0;
    List<uint64_t> ReceiverList; // user ids

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ItemIndex", self.ItemIndex);
        field(2, "TableNumber", self.TableNumber);
        field(3, "ReceiverList", self.ReceiverList);
    }
};
} // namespace Notify

using ChatMessages =
    MessageList<Request::SendChat, Response::SendChat, Notify::ChatMessage, Notify::GiftTableItemByDealer>;
