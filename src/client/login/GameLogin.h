#pragma once
#include <map>
#include <memory>
#include <vector>

#include "base/scene/ApplicationManager.h"
#include "data/user/LastLoginData.h"
#include "net/NetworkManager.h"

class IAccountProc;
class IPopup;
namespace Notify {
struct HoldemPlayTableList;
}
namespace Response {
struct CreateAccount;
struct LinkAccount;
struct LoginAccount;
struct LoginHoldemGame;
struct ServerInfo;
} // namespace Response

// Brings the player from no connection to a logged-in one, and again after a long pause, on another network, or when
// the server was lost. The login server names a game server and gives a key for it; there the player gets his account,
// his profile and the list of his tables.
class GameLogin : public Component {
public:
    static void Describe(ComponentInfo& info);
    GameLogin();
    ~GameLogin() override;

    void Init(NetworkManager& gameNetworkManager); // once, when the game data is open
    // Ends whatever login is under way and starts a new one. There is no other way to start one.
    void ForceRelogin();
    // For what the player wants to do on the server. Without a session it begins a login, and says no.
    bool RequireSession();
    // Binds the guest, as whom the player is logged in, to another account.
    void LinkAccount(LoginUserType type);
    // Gives the linked account up by the player's wish; the next login is a guest's.
    void SignOut();

    enum class State {
        None,
        StartTransaction,
        ConnectToLoginServer,
        ConnectToLoginServerSucceeded,
        RequestQueryServerInfo,
        QueryServerInfoSucceeded,
        ConnectToGameServer,
        ConnectToGameServerSucceeded,
        RequestLoginAccount,
        LoginSucceeded,
        InProgress,
        Succeeded,
        Failed,
        RestartTransaction, // the saved login was no good
        InvalidVersion
    };
    State state() const { return _state; }
    bool IsLoggedIn() const; // and the server can be reached

    // Each login raises these in turn.
    Event<> onPlayerData; // MyUserData holds the player
    Event<std::vector<uint32_t>> onTableList; // at which he still sits: all others are gone
    Event<> onLogin;

private:
    // --- what starts a login
    void Start();
    void OnPause(bool isPause);
    void OnChangeConnectionType(ConnectionType connType);
    Routine WatchBackgroundOnDisconnect();

    // --- its steps
    Routine CheckAndRelogin();
    Routine Relogin();
    Routine Login();
    Routine ConnectToLoginServer();
    Routine ConnectToGameServer(std::string accessKey);
    Routine ConnectToServer(Ref<NetworkManager> destination, std::string serverIp, int serverPort, State succeeded);
    Routine QueryServerInfo(std::string accessKey);
    Routine LoginAccount(bool isNeedCreateGuest);
    Routine WaitForAnswer(State asked, Ref<NetworkManager> server, float timeout);
    bool HasFailed() const { return _state >= State::Failed; }

    // --- how it ends
    void React();
    void Succeed();
    void AskToRetry(const std::string& text);
    Routine RetryWhenClosed(RoutineHandle opening);
    void CloseQuestion();
    void AskForUpdate(bool isManaged);

    // --- what the servers say
    void ServerInfo(const Response::ServerInfo& answer);
    void CreateAccount(const Response::CreateAccount& answer);
    void LoginAccount(const Response::LoginAccount& answer);
    void LinkAccount(const Response::LinkAccount& answer);
    void LoginHoldemGame(const Response::LoginHoldemGame& answer);
    void HoldemPlayTableList(const Notify::HoldemPlayTableList& answer);

    // --- accounts
    LastLoginData::Login GetLastLogin(); // and its kind into _lastLoginType
    IAccountProc* GetAccountProc(LoginUserType type) const;
    void ExpireSessionAllAccounts(const IAccountProc* except);
    static void RegisterPushToken();
    static void OnGeneratedPushToken(const std::string& token);

    State _state = State::None;
    LoginUserType _lastLoginType = LoginUserType::None; // of the login under way, once it is chosen
    bool _isJobOpen = false; // from the start until the result, or until the player has read why there is none
    bool _isPlayersWish = false; // he has tapped for it, and gets an answer in any case
    bool _isReturn = false; // the last login was begun by a lost connection
    int _restartsInRow = 0;
    bool _isSignedOut = false; // the linked account was given up without his wish, which he has yet to read
    Ref<IPopup> _question; // the open box whose end tries again
    bool _isAsking = false; // or the box is yet to open
    ConnectionType _lastConnType = ConnectionType::NotConnect;
    double _lastPauseTime = 0; // real time
    std::map<LoginUserType, std::unique_ptr<IAccountProc>> _accountProcs;

    Ref<NetworkManager> loginNetworkManager, gameNetworkManager;
    std::string loginServerIp, gameServerIP;
    int loginServerPort = 0, gameServerPort = 0;
    std::string gameServerAccessKey; // a secret, new for each login
    float kServerConnReconnDelay = 0, kServerConnTimeoutPerTrying = 0; // seconds
    float kServerConnServerInfoWaitTimeout = 0, kServerConnLoginWaitTimeout = 0; // seconds
    float kServerConnMaxTryCnt = 0;

    // Servers that content may put in the place of the real ones.
    bool isTestLoginServer = false, isTestGameServer = false;
    std::string testLoginServerIp, testGameServerIp;
    int32_t testLoginServerPort = 0, testGameServerPort = 0;
};
