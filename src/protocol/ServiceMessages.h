#pragma once
#include "protocol/GameTypes.h"
#include "protocol/Message.h"

// The connection, the device, notices and coupons.

namespace Request {
// The server asks, with an empty body, and the client answers with the response.
struct Echo {
    static constexpr Binding Wire { Category::REQUEST, Command(10) };
};

// Once a day.
struct DeviceInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(119) };

    Text OS;
    Text Platform;
    Text Version;
    Text SystemLanguage;
    Text DeviceModel;
    float ScreenDpi = 0;
    uint16_t ScreenWidth = 0;
    uint16_t ScreenHeight = 0;
    uint16_t SystemMemorySize = 0; // megabytes
    uint16_t GraphicsMemorySize = 0; // megabytes
    uint16_t MaxTextureSize = 0;
    uint16_t ProcessorCount = 0;
    bool IsTablet = false;
    bool IsHD = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "OS", self.OS);
        field(2, "Platform", self.Platform);
        field(3, "Version", self.Version);
        field(4, "SystemLanguage", self.SystemLanguage);
        field(5, "DeviceModel", self.DeviceModel);
        field(6, "ScreenDpi", self.ScreenDpi);
        field(7, "ScreenWidth", self.ScreenWidth);
        field(8, "ScreenHeight", self.ScreenHeight);
        field(9, "SystemMemorySize", self.SystemMemorySize);
        field(10, "GraphicsMemorySize", self.GraphicsMemorySize);
        field(11, "MaxTextureSize", self.MaxTextureSize);
        field(12, "ProcessorCount", self.ProcessorCount);
        field(13, "IsTablet", self.IsTablet);
        field(14, "IsHD", self.IsHD);
    }
};

struct RegisterPushNotificationKey {
    static constexpr Binding Wire { Category::REQUEST, Command(14) };

    PushNotiType type {};
    Secret key;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "type", self.type);
        field(2, "key", self.key);
    }
};

struct DeepLink {
    static constexpr Binding Wire { Category::REQUEST, Command(122) };

    Text Data; // the link's parameter of that name

    static void Fields(auto& self, auto&& field) { field(1, "Data", self.Data); }
};

// Reports a player.
struct Report {
    static constexpr Binding Wire { Category::REQUEST, Command(101) };

    uint64_t ToUniqueID = 0;
    uint16_t Type = 0; // 1 to 3, the reasons as they are offered

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ToUniqueID", self.ToUniqueID);
        field(2, "Type", self.Type);
    }
};

// For the game's operators.
struct GMCommand {
    static constexpr Binding Wire { Category::REQUEST, Command(97) };

    Text Param;

    static void Fields(auto& self, auto&& field) { field(1, "Param", self.Param); }
};

// How many rewarded videos the player has seen today.
struct ADInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(110) };
};

struct CouponReward {
    static constexpr Binding Wire { Category::REQUEST, Command(108) };

    Text CouponCode;

    static void Fields(auto& self, auto&& field) { field(1, "CouponCode", self.CouponCode); }
};
} // namespace Request

namespace Response {
struct Echo {
    static constexpr Binding Wire { Category::RESPONSE, Command(10) };
};

struct ADInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(110) };

    int16_t Result = 0;
    uint16_t ADChannel = 0;
    uint16_t DailyViewCount = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "ADChannel", self.ADChannel);
        field(3, "DailyViewCount", self.DailyViewCount);
    }
};

struct CouponReward {
    static constexpr Binding Wire { Category::RESPONSE, Command(108) };

    int16_t Result = 0;
    Text RewardURL; // a picture

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "RewardURL", self.RewardURL);
    }
};
} // namespace Response

namespace Notify {
struct Notification {
    static constexpr Binding Wire { Category::NOTIFY, Command(100) };

    int16_t Type = 0; // a NotificationType
    // The seconds until a maintenance, or a text. A prize's parts are joined by '|': from the third on, who has won,
    // which item, how many.
    Text Param;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "Param", self.Param);
    }
};

struct NotificationImgPopup {
    static constexpr Binding Wire { Category::NOTIFY, Command(123) };

    Text ImgUrl;
    int16_t Type = 0; // an ImgNotificationType

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ImgUrl", self.ImgUrl);
        field(2, "Type", self.Type);
    }
};
} // namespace Notify

using ServiceMessages = MessageList<Request::Echo, Request::DeviceInfo, Request::RegisterPushNotificationKey,
    Request::DeepLink, Request::Report, Request::GMCommand, Request::ADInfo, Request::CouponReward, Response::Echo,
    Response::ADInfo, Response::CouponReward, Notify::Notification, Notify::NotificationImgPopup>;
