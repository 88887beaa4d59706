/*
 * Turns the servers' answers into the next value of _state and decides which saved login the next
 * attempt uses. During a login, ServerInfo comes first, then LoginAccount, LoginHoldemGame and
 * HoldemPlayTableList, which marks it as succeeded; a failing answer sets one of the states that
 * HasFailed counts. The kind of the last account is kept in an option, its keys in
 * UserData::lastLogin. GetLastLogin needs both to match and otherwise falls back on the guest, so
 * code that changes one has to think of the other.
 */
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/device/PushTokenGenerator.h"
#include "client/facebook/FacebookManager.h"
#include "client/login/FacebookAccountProc.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/texts/TextId.h"
#include "data/user/DeviceData.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ResultCode.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableListMessages.h"
#include "ui/UIManager.h"

// What the servers say while the player logs in, and how his logins are kept.

static constexpr char kLastType[] = "last_login_type";

// None and Max only mark the ends of the range, so neither counts as an account.
static bool IsAccount(LoginUserType type) { return type > LoginUserType::None && type < LoginUserType::Max; }

// None, with a log line, for a kind that this client doesn't know.
static std::optional<std::string> NameOfAccount(int16_t result, uint16_t userType)
{
    if (IsAccount(LoginUserType(userType)))
        return EnumName(LoginUserType(userType));
    LogWriter::WriteInfoAll("[Network] Invalid Login ResultCode:{0}, UserType: {1}", result, userType);
    return std::nullopt;
}

// --- the login server

void GameLogin::ServerInfo(const Response::ServerInfo& answer)
{
    const auto result = ResultCode(answer.ResultCode);
    if (result == ResultCode::Success) {
        gameServerIP = answer.ServerIP.value_or("");
        gameServerPort = answer.ServerPort;
        gameServerAccessKey = answer.AccessKey.value_or("");
        // Whoever goes on from this state finds the address and the key already in place.
        _state = State::QueryServerInfoSucceeded;
        return;
    }
    // Nothing of an earlier login's server may remain, or a later step could connect with an old
    // key.
    gameServerIP.clear();
    gameServerPort = 0;
    gameServerAccessKey.clear();
    LogWriter::WriteErrorAll("[Network] Server info failed: code: {}", NameOf(result));
    // Only InvalidAccessKey puts the blame on the saved login. Failed and InvalidVersion leave
    // that login stored for the next attempt.
    _state = result == ResultCode::InvalidVersion ? State::InvalidVersion
        : result == ResultCode::InvalidAccessKey  ? State::RestartTransaction
                                                  : State::Failed;
    // This answer doesn't name an account kind, so the one that GetLastLogin chose counts. Without
    // its data the next GetLastLogin turns to the guest, and a guest whose own data is gone begins
    // with an empty login.
    if (_state == State::RestartTransaction)
        UserData::lastLogin->DeleteData(EnumName(_lastLoginType));
}

// --- the game server

// The answer to the login, which follows by itself, brings the account.
void GameLogin::CreateAccount(const Response::CreateAccount& answer)
{
    // Success leaves _state alone, since the login is still waiting for LoginAccount. Only a
    // failure ends the wait here.
    const auto result = ResultCode(answer.ResultCode);
    if (result == ResultCode::Success)
        return;
    _state = result == ResultCode::InvalidVersion ? State::InvalidVersion : State::Failed;
    LogWriter::WriteErrorAll("[Network] Create account failed: code: {}", NameOf(result));
}

static bool IsLoginRefused(ResultCode result)
{
    // These codes mean that the saved login itself is no good. With ExpiredTime, for example,
    // LoginAccount deletes it and restarts; a code that isn't listed keeps it.
    return result == ResultCode::InvalidAccessKey || result == ResultCode::InvalidAuthParam
        || result == ResultCode::ExpiredTime || result == ResultCode::FacebookFail;
}

// On success it only stores the login and leaves _state as it is: the login goes on until
// HoldemPlayTableList. A failure sets _state at once.
void GameLogin::LoginAccount(const Response::LoginAccount& answer)
{
    const auto result = ResultCode(answer.ResultCode);
    const auto type = LoginUserType(answer.UserType);
    const auto typeName = NameOfAccount(answer.ResultCode, answer.UserType);
    if (!typeName) {
        _state = State::Failed;
    } else if (result == ResultCode::Success) {
        const std::string uniqueId = answer.UniqueID.value_or("");
        // A kind that can't be used on this device now would be given up at the next login, and the account with it.
        const std::string kept = GetAccountProc(type)->CheckValid() ? *typeName : EnumName(LoginUserType::Guest);
        // Must run before the option is overwritten below. If it still says Facebook though a
        // guest was logged in, the Facebook login was refused or couldn't be used. SignOut writes
        // Guest there first, so a sign-out by the player's own wish doesn't set the flag.
        if (type == LoginUserType::Guest && Option::GetValue(kLastType) == EnumName(LoginUserType::Facebook))
            _isSignedOut = true;
        // The name stored here and the one in the option have to be the same, for GetLastLogin
        // looks up the data by the option's name.
        UserData::lastLogin->SetLastLogin(kept, uniqueId, answer.AccessKey.value_or(""));
        MyUserData::Instance()->UpdateLoginUserType(type);
        Option::SetValue(kLastType, kept);
        UserData::Settle();
        LogWriter::WriteInfoAll("[Network] Login succeeded: loginType: {}, UniqueID: {}", *typeName, uniqueId);
        // Waits until the login has succeeded, because the token is sent to the game server as
        // soon as it is there.
        RegisterPushToken();
    } else {
        _state = result == ResultCode::InvalidVersion ? State::InvalidVersion
            : IsLoginRefused(result)                  ? State::RestartTransaction
                                                      : State::Failed;
        if (_state == State::RestartTransaction) {
            UserData::lastLogin->DeleteData(*typeName);
            // Facebook has a session besides the saved data. For a Pelnar account ExpireSession
            // would only repeat the deletion above, and for a guest it does nothing.
            if (type == LoginUserType::Facebook)
                GetAccountProc(type)->ExpireSession();
        }
        LogWriter::WriteWarningAll("[Network] Login failed: code: {}", NameOf(result));
    }
}

void GameLogin::LinkAccount(const Response::LinkAccount& answer)
{
    const auto result = ResultCode(answer.ResultCode);
    // Option and saved login are still untouched here, so the player stays the guest he was.
    if (result != ResultCode::Success) {
        LogWriter::WriteWarningAll("[Network] LinkAccount failed: code: {}", NameOf(result));
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
        return;
    }
    const auto typeName = NameOfAccount(answer.ResultCode, answer.UserType);
    if (!typeName)
        return;
    const std::string uniqueId = answer.UniqueID.value_or(""), accessKey = answer.AccessKey.value_or("");
    const std::string player = *typeName + ", UniqueID: " + uniqueId;
    // Written before either branch, so that a login started by ForceRelogin already finds the new
    // kind chosen.
    Option::SetValue(kLastType, *typeName);
    if (answer.ReconnectFlag) {
        // That account has a player already: the client goes on as him, and the guest's login stays.
        UserData::lastLogin->SetLastLogin(*typeName, uniqueId, accessKey);
        LogWriter::WriteInfoAll("[Network] Already linked: loginType: {}", player);
        ForceRelogin();
    } else {
        MyUserData::Instance()->UpdateLoginUserType(LoginUserType(answer.UserType));
        MyUserData::Instance()->onUpdateUserData(); // the main menu offers the sign-in no more
        UserData::lastLogin->ChangeGuestUserType("Guest", *typeName, uniqueId, accessKey);
        UserData::Settle();
        LogWriter::WriteInfoAll("[Network] Link succeeded: loginType: {}", player);
    }
}

void GameLogin::LoginHoldemGame(const Response::LoginHoldemGame& answer)
{
    LogWriter::WriteInfoAll("UserInfo Log\nAccountName: {}\nAvatarType: {}\nAvatarUrl: {}\nExp: {}\nBankroll: "
                            "{}\nLevel: {}\nReLogin: {}\nUniqueId: {}\n",
        answer.AccountName.value_or(""), answer.AvatarType, answer.AvatarUrl.value_or(""), answer.Exp, answer.Bankroll,
        answer.Level, PrintBool(answer.ReLogin), answer.PlayerUid);
    // A login under way fails by this; outside of one, _state keeps its value.
    if (answer.PlayerUid == 0) {
        // Nobody's profile: what the client knows of its player stays.
        if (_isJobOpen)
            _state = State::Failed;
        return;
    }
    // Clearing comes first so that nothing of the player before is left, and onPlayerData last, so
    // that its listeners read the new profile.
    MyUserData::Instance()->Clear();
    MyUserData::Instance()->UpdateLoginData(answer);
    GameClient::Instance()->SendPacket(Request::TakeDailyFreeChip {});
    onPlayerData();
}

// The last answer of a login. It can also come with no login open: after a failure it still brings
// success, otherwise it only passes the tables on.
void GameLogin::HoldemPlayTableList(const Notify::HoldemPlayTableList& list)
{
    // The rest of a login that has already failed.
    if (_isJobOpen && HasFailed())
        return;
    const std::vector<uint32_t> numbers(list.TableNumberList.begin(), list.TableNumberList.end());
    for (size_t i = 0; i < numbers.size(); ++i)
        LogWriter::WriteDebugAll("[Game] packet.TableNumberList[{0}]: {1}", i, numbers[i]);
    onTableList(numbers);
    // Without a table there is nothing to return to, so the player goes to the main menu.
    if (numbers.empty())
        SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
    if (_isJobOpen) {
        // Only the state changes here; the routine that runs the login brings it to its end.
        _state = State::LoginSucceeded;
    } else if (HasFailed()) {
        // It comes late, but it comes: the player need not be asked any more.
        StopAllRoutines();
        CloseQuestion();
        _state = State::Succeeded;
        Succeed();
    }
}

// --- accounts

LastLoginData::Login GameLogin::GetLastLogin()
{
    // Three things lead to the guest: an option that names no account, a kind without saved data,
    // and a kind that CheckValid refuses. The option itself isn't corrected, by which LoginAccount
    // later notices that a Facebook login was lost.
    const auto type = ParseEnum<LoginUserType>(Option::GetValue(kLastType).value_or(""));
    if (type && !IsAccount(*type)) {
        LogWriter::WriteErrorAll("[Network] Not exists loginType. LoginUserType: {}", int(*type));
    } else if (const auto saved = type ? UserData::lastLogin->GetData(EnumName(*type)) : std::nullopt) {
        IAccountProc* const proc = GetAccountProc(*type);
        if (proc->CheckValid()) {
            // Other kinds lose their logins, but the guest's stays, as its ExpireSession is empty.
            ExpireSessionAllAccounts(proc);
            _lastLoginType = *type;
            return *saved;
        }
        LogWriter::WriteErrorAll(
            "[Network] Invalid loginType or Not exists account Proc. LoginUserType: {}", EnumName(*type));
    }
    _lastLoginType = LoginUserType::Guest;
    // No account is excepted, so a saved Pelnar login is deleted too.
    ExpireSessionAllAccounts(nullptr);
    // A device without a guest yet gives an empty login.
    return UserData::lastLogin->GetData("Guest").value_or(LastLoginData::Login {});
}

IAccountProc* GameLogin::GetAccountProc(LoginUserType type) const
{
    // Null for a kind that has no entry in the map.
    const auto proc = _accountProcs.find(type);
    return proc == _accountProcs.end() ? nullptr : proc->second.get();
}

void GameLogin::ExpireSessionAllAccounts(const IAccountProc* except)
{
    for (const auto& [type, proc] : _accountProcs) {
        if (proc.get() != except)
            proc->ExpireSession();
    }
}

void GameLogin::LinkAccount(LoginUserType type)
{
    if (IAccountProc* const proc = GetAccountProc(type))
        proc->LinkAccountFromGuest();
    else
        LogWriter::WriteErrorAll("[Network] Not exists linktype. LoginUserType: {}", EnumName(type));
}

void GameLogin::SignOut()
{
    // From now on GetLastLogin picks the guest, even if the game ends before the next login.
    Option::SetValue(kLastType, EnumName(LoginUserType::Guest));
    FacebookManager::Instance()->Logout();
}

// --- push messages

void GameLogin::RegisterPushToken()
{
    PushTokenGenerator* const generator = PushTokenGenerator::Instance();
    generator->androidProjectNumber = GameScript::globalData->GetData("ANDROID_PROJECT_NAME").value_or("");
    // Set before the token is asked for, so that the handler is there whenever it comes.
    generator->OnGenerated = &GameLogin::OnGeneratedPushToken;
    generator->RegisterPushToken();
}

void GameLogin::OnGeneratedPushToken(const std::string& token)
{
    // Stored first, so the device data has the token whatever becomes of the packet.
    UserData::device->SetValue("PushDeviceToken", token);
    GameClient::Instance()->SendPacket(
        Request::RegisterPushNotificationKey { .type = PushNotiType::GCM, .key = token });
    LogWriter::WriteInfoAll("[Push] send device token");
}
