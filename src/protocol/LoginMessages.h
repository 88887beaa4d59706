#pragma once
#include "protocol/Message.h"

// From the login server to an account on the game server. ResultCode is a ResultCode.

namespace Struct {
struct GameServerInfo {
    int32_t ChannelNo = 0;
    Text ServerIP;
    int32_t ServerPort = 0;
    int32_t MaxUserPoolSize = 0;
    Text Version;
    bool IsActive = false;
    int32_t UserCount = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ChannelNo", self.ChannelNo);
        field(2, "ServerIP", self.ServerIP);
        field(3, "ServerPort", self.ServerPort);
        field(4, "MaxUserPoolSize", self.MaxUserPoolSize);
        field(5, "Version", self.Version);
        field(6, "IsActive", self.IsActive);
        field(7, "UserCount", self.UserCount);
    }
};
} // namespace Struct

namespace Request {
// Asks the login server for a game server.
struct ServerInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(1) };

    Text Version; // the app's
    Secret AccessKey; // of the last login, if there was one
    Text ServerIP; // only when a particular test server is wanted
    int32_t ServerPort = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Version", self.Version);
        field(2, "AccessKey", self.AccessKey);
        field(3, "ServerIP", self.ServerIP);
        field(4, "ServerPort", self.ServerPort);
    }
};

// Makes a guest account.
struct CreateAccount {
    static constexpr Binding Wire { Category::REQUEST, Command(3) };

    Secret AccessKey;

    static void Fields(auto& self, auto&& field) { field(1, "AccessKey", self.AccessKey); }
};

struct LoginAccount {
    static constexpr Binding Wire { Category::REQUEST, Command(4) };

    Secret AccessKey; // from Response::ServerInfo

    static void Fields(auto& self, auto&& field) { field(1, "AccessKey", self.AccessKey); }
};

// Binds the guest account to a Facebook account; Response::LinkAccount answers.
struct LinkFacebook {
    static constexpr Binding Wire { Category::REQUEST, Command(9) };

    Text FBUserID;
    Secret FBAccessToken;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FBUserID", self.FBUserID);
        field(2, "FBAccessToken", self.FBAccessToken);
    }
};

// Accounts with a login id and a password. The client uses none of them.
struct CreatePelnarAccount {
    static constexpr Binding Wire { Category::REQUEST, Command(2) };

    Text UserID;
    Secret UserPW;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "UserID", self.UserID);
        field(2, "UserPW", self.UserPW);
        field(3, "AccessKey", self.AccessKey);
    }
};

struct LoginPelnar {
    static constexpr Binding Wire { Category::REQUEST, Command(5) };

    Text UserID;
    Secret UserPW;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "UserID", self.UserID);
        field(2, "UserPW", self.UserPW);
        field(3, "AccessKey", self.AccessKey);
    }
};

struct LinkPelnar {
    static constexpr Binding Wire { Category::REQUEST, Command(8) };

    Text UserID;
    Secret UserPW;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "UserID", self.UserID);
        field(2, "UserPW", self.UserPW);
    }
};

// The client never sends it: a guest links his account instead.
struct LoginFacebook {
    static constexpr Binding Wire { Category::REQUEST, Command(6) };

    Text FBUserID;
    Secret FBAccessToken;
    Text FBUserName;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FBUserID", self.FBUserID);
        field(2, "FBAccessToken", self.FBAccessToken);
        field(3, "FBUserName", self.FBUserName);
        field(4, "AccessKey", self.AccessKey);
    }
};

// For the server's tools.
struct GameServerList {
    static constexpr Binding Wire { Category::REQUEST, Command(99) };
};
} // namespace Request

namespace Response {
struct ServerInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(1) };

    int16_t ResultCode = 0;
    Text ServerIP;
    int32_t ServerPort = 0;
    Secret AccessKey; // to show to the game server

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "ServerIP", self.ServerIP);
        field(3, "ServerPort", self.ServerPort);
        field(4, "AccessKey", self.AccessKey);
    }
};

struct CreateAccount {
    static constexpr Binding Wire { Category::RESPONSE, Command(3) };

    int16_t ResultCode = 0;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "AccessKey", self.AccessKey);
    }
};

struct LoginAccount {
    static constexpr Binding Wire { Category::RESPONSE, Command(4) };

    int16_t ResultCode = 0;
    uint16_t UserType = 0; // a LoginUserType
    Text UniqueID; // the user id
    Secret AccessKey; // for the next login

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "UserType", self.UserType);
        field(3, "UniqueID", self.UniqueID);
        field(4, "AccessKey", self.AccessKey);
    }
};

struct LinkAccount {
    static constexpr Binding Wire { Category::RESPONSE, Command(7) };
    static constexpr Command RequestNumber = Request::LinkFacebook::Wire.Number;

    int16_t ResultCode = 0;
    bool ReconnectFlag = false; // the Facebook account has a player already, who follows: log in again as him
    uint16_t UserType = 0; // a LoginUserType
    Text UniqueID; // the user id
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ResultCode", self.ResultCode);
        field(2, "ReconnectFlag", self.ReconnectFlag);
        field(3, "UserType", self.UserType);
        field(4, "UniqueID", self.UniqueID);
        field(5, "AccessKey", self.AccessKey);
    }
};

struct CreatePelnarAccount {
    static constexpr Binding Wire { Category::RESPONSE, Command(2) };

    int16_t ResultCode = 0;

    static void Fields(auto& self, auto&& field) { field(1, "ResultCode", self.ResultCode); }
};

struct GameServerList {
    static constexpr Binding Wire { Category::RESPONSE, Command(99) };

    List<GameServerInfo> GameServerInfoList;

    static void Fields(auto& self, auto&& field) { field(1, "GameServerInfoList", self.GameServerInfoList); }
};
} // namespace Response

using LoginMessages = MessageList<Struct::GameServerInfo, Request::ServerInfo, Request::CreateAccount,
    Request::LoginAccount, Request::LinkFacebook, Request::CreatePelnarAccount, Request::LoginPelnar,
    Request::LinkPelnar, Request::LoginFacebook, Request::GameServerList, Response::ServerInfo, Response::CreateAccount,
    Response::LoginAccount, Response::LinkAccount, Response::CreatePelnarAccount, Response::GameServerList>;
