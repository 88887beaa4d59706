/*
 * Holds the message structs of the Qsx protocol, grouped by action in namespaces, so that Request
 * and Response can be reused as names. None has a Wire binding; a struct only lists its data in
 * Fields, which hands number, name and member to the given field function. Because self is
 * deduced, the same Fields serves const and mutable structs. CommandlessMessages at the end
 * gathers them all, the nested SyncData included.
 */
#pragma once
#include "protocol/GameTypes.h"
#include "protocol/Message.h"

// A second, smaller protocol whose messages have no command. The client could read and write them, but uses none.
namespace Qsx {
using namespace Struct;
using Struct::Text;

namespace ChangeSkin {
struct Request {
    uint32_t SkinIndex = 0;

    static void Fields(auto& self, auto&& field) { field(1, "SkinIndex", self.SkinIndex); }
};

struct Response {
    // Each Response has its own EnumResult, numbered by position. The same name can differ in
    // value: QueryFail is 3 here but 2 in SetPushAlarm and TakePoint, so never compare the raw
    // numbers across actions.
    enum class EnumResult : int32_t { Success, InvalidSkinIndex, LackOfPoint, QueryFail, Etc };

    // The empty braces give 0, which is Success, so a response that was never filled in reads as
    // one that succeeded.
    EnumResult ResultCode {};
    uint32_t Skin = 0;
    uint32_t Point = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "Skin", self.Skin);
        field(3, "Point", self.Point);
    }
};
} // namespace ChangeSkin

// Not the betting action of the same name.
namespace GameAction {
// Carries no data and therefore has no Fields.
struct Notify { };

struct Request {
    uint16_t Reserve = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Reserve", self.Reserve); }
};

struct Response {
    // InvalidTime is 1 here but 2 in GameActionSync, where InvalidLength comes before it.
    enum class EnumResult : int32_t { Success, InvalidTime, Etc };

    EnumResult ResultCode {};
    int32_t ActionResult = 0;
    Text ActionTime;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "ActionResult", self.ActionResult);
        field(3, "ActionTime", self.ActionTime);
    }
};
} // namespace GameAction

namespace GameActionSync {
// One entry of SyncDataList below, with the same two values that GameAction::Response returns
// after its result code.
struct SyncData {
    int32_t ActionResult = 0;
    Text ActionTime;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ActionResult", self.ActionResult);
        field(2, "ActionTime", self.ActionTime);
    }
};

struct Request {
    int32_t SyncDataLength = 0; // as the sender counts; nothing holds the list to it
    // Set to Empty explicitly, while SyncDataLength is filled in separately; whoever adds entries
    // must update both.
    List<SyncData> SyncDataList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SyncDataLength", self.SyncDataLength);
        field(2, "SyncDataList", self.SyncDataList);
    }
};

struct Response {
    enum class EnumResult : int32_t { Success, InvalidLength, InvalidTime, QueryFail, Etc };

    EnumResult ResultCode {};
    int32_t LastActionResult = 0;
    Text LastActionTime;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "LastActionResult", self.LastActionResult);
        field(3, "LastActionTime", self.LastActionTime);
    }
};
} // namespace GameActionSync

namespace RegisterPushNotificationKey {
// Within this namespace the name hides the enum Command that the other protocol uses for its
// bindings.
struct Command {
    // Starts as NONE, the zero value, so the sender has to set the service along with the key.
    PushNotiType type {};
    Secret key;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "type", self.type);
        field(2, "key", self.key);
    }
};
} // namespace RegisterPushNotificationKey

namespace SetPushAlarm {
struct Request {
    int32_t RemoteHour = 0;
    int32_t RemoteMinute = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "RemoteHour", self.RemoteHour);
        field(2, "RemoteMinute", self.RemoteMinute);
    }
};

struct Response {
    // Without InvalidLength, InvalidTime is 1 and QueryFail 2.
    enum class EnumResult : int32_t { Success, InvalidTime, QueryFail, Etc };

    EnumResult ResultCode {};

    static void Fields(auto& self, auto&& field) { field(1, "ResultCode", self.ResultCode); }
};
} // namespace SetPushAlarm

namespace TakePoint {
struct Request {
    uint16_t Reserve = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Reserve", self.Reserve); }
};

struct Response {
    // Already is a result of its own, so a repeated request can be told from a failed query.
    enum class EnumResult : int32_t { Success, Already, QueryFail, Etc };

    EnumResult ResultCode {};
    uint32_t Point = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "Point", self.Point);
    }
};
} // namespace TakePoint
} // namespace Qsx

using CommandlessMessages = MessageList<Qsx::ChangeSkin::Request, Qsx::ChangeSkin::Response, Qsx::GameAction::Notify,
    Qsx::GameAction::Request, Qsx::GameAction::Response, Qsx::GameActionSync::SyncData, Qsx::GameActionSync::Request,
    Qsx::GameActionSync::Response, Qsx::RegisterPushNotificationKey::Command, Qsx::SetPushAlarm::Request,
    Qsx::SetPushAlarm::Response, Qsx::TakePoint::Request, Qsx::TakePoint::Response>;
