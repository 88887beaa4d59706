/*
 * Takes the player through the status page, the login server, the game server and the account, as
 * a chain of coroutines. Start() begins the chain and stops the one before it, so that two never
 * run side by side. The steps return nothing: they and the packet handlers leave the outcome in
 * _state, and the next step goes on only if HasFailed() says no. React() turns the last state into
 * a success, a restart, an update notice or a question. After a success a lost connection, a long
 * pause or a new kind of network starts it all again. Init() has to come before any of this.
 */
#include "client/login/GameLogin.h"

#include "base/scene/SceneManager.h"
#include "base/text/Util.h"
#include "base/time/TimerOld.h"
#include "base/web/WWWRequester.h"
#include "client/WhenBack.h"
#include "client/device/AppUpdate.h"
#include "client/login/FacebookAccountProc.h"
#include "client/login/GuestAccountProc.h"
#include "client/login/PelnarAccountProc.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "engine/core/ComponentInfo.h"
#include "net/HoldemPacket.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableListMessages.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AppUpdatePopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

// A status page that takes longer counts as unreadable, and the login goes on without it.
static constexpr float kStatusTimeout = 10; // seconds
// Counts the request that is refused, too: from 0, the first and second restart make the counter 1
// and 2 and are granted, the third makes it 3 and fails. That is three runs in a row at most.
static constexpr int kMaxRestartsInRow = 3;
// A session that came about by itself and ends sooner than this isn't renewed without asking the
// player.
static constexpr double kShortStay = 10; // seconds

void GameLogin::Describe(ComponentInfo& info)
{
    info.Field("isTestLoginServer", &GameLogin::isTestLoginServer);
    info.Field("testLoginServerIp", &GameLogin::testLoginServerIp);
    info.Field("testLoginServerPort", &GameLogin::testLoginServerPort);
    info.Field("isTestGameServer", &GameLogin::isTestGameServer);
    info.Field("testGameServerIp", &GameLogin::testGameServerIp);
    info.Field("testGameServerPort", &GameLogin::testGameServerPort);
}

GameLogin::GameLogin() = default;
GameLogin::~GameLogin() = default;

void GameLogin::Init(NetworkManager& gameNetworkManager)
{
    GlobalDataTableScript& settings = *GameScript::globalData;
    kServerConnReconnDelay = settings.GetFloat("SERVER_CONN_RECONN_DELAY");
    kServerConnMaxTryCnt = settings.GetFloat("SERVER_CONN_MAX_TRY_CNT");
    kServerConnTimeoutPerTrying = settings.GetFloat("SERVER_CONN_TIMEOUT_PER_TRYING");
    kServerConnLoginWaitTimeout = settings.GetFloat("SERVER_CONN_LOGIN_WAIT_TIMEOUT");
    kServerConnServerInfoWaitTimeout = settings.GetFloat("SERVER_CONN_SERVER_INFO_WAIT_TIMEOUT");
    loginServerIp = settings.GetData("LOGIN_SERV_IP").value_or("");
    loginServerPort = settings.GetInt("LOGIN_SERV_PORT");

    // The connection to the login server belongs to this object, while the one to the game server
    // is handed in and used by others as well.
    loginNetworkManager = &Object().AddComponent<NetworkManager>();
    loginNetworkManager->Init({ .category = "Login",
        .sendBufferSize = settings.GetInt("CLIENT_SEND_BUF_SIZE"),
        .receiveBufferSize = settings.GetInt("CLIENT_RECV_BUF_SIZE"),
        .maxCommandQueueCount = settings.GetInt("CLIENT_MAX_COMMAND_QUEUE_COUNT") });
    this->gameNetworkManager = &gameNetworkManager;
    _lastPauseTime = Clock::RealTime(); // a pause may have begun before

    _accountProcs[LoginUserType::Guest] = std::make_unique<GuestAccountProc>();
    _accountProcs[LoginUserType::Facebook] = std::make_unique<FacebookAccountProc>();
    _accountProcs[LoginUserType::Pelnar] = std::make_unique<PelnarAccountProc>();

    // ServerInfo is answered by the login server, the rest by the game server, so the handlers go
    // to different connections.
    loginNetworkManager->packetHandler->RegisterDispatcher(this, &GameLogin::ServerInfo);
    NetworkPacketDispatcherHandler& game = *gameNetworkManager.packetHandler;
    game.RegisterDispatcher(this, &GameLogin::CreateAccount);
    game.RegisterDispatcher(this, &GameLogin::LoginAccount);
    game.RegisterDispatcher(this, &GameLogin::LinkAccount);
    game.RegisterDispatcher(this, &GameLogin::LoginHoldemGame);
    game.RegisterDispatcher(this, &GameLogin::HoldemPlayTableList);

    ApplicationManager::Instance()->onPause.Add(this, &GameLogin::OnPause);
    ApplicationManager::Instance()->onChangeConnectionType.Add(this, &GameLogin::OnChangeConnectionType);
}

// --- what starts a login

void GameLogin::ForceRelogin()
{
    // Makes this a login that somebody wanted. If its session breaks off early,
    // WatchBackgroundOnDisconnect() may still return once by itself.
    _isReturn = false;
    Start();
}

void GameLogin::Start()
{
    // Ends an earlier login, the watch over the connection and RetryWhenClosed(). The watch would
    // take the coming disconnect for a loss, and RetryWhenClosed() would take the closing of the
    // box below for the player's answer; either would start another login.
    StopAllRoutines();
    _isJobOpen = true;
    CloseQuestion();
    StartRoutine(CheckAndRelogin());
}

// Says whether the caller may go on. If not, a login is started unless one is open already, so
// repeated calls don't restart it. State::None lets the caller through without a login.
bool GameLogin::RequireSession()
{
    if (_state == State::None || IsLoggedIn())
        return true;
    if (!_isJobOpen) {
        // Start() leaves this alone; React() reads and clears it when it chooses how to show the
        // update notice.
        _isPlayersWish = true;
        ForceRelogin();
    }
    return false;
}

// In these scenes a return from a pause or a new connection starts no login, the overlay stays
// hidden, and the update notice can end the app.
static bool IsAppStarting()
{
    const SceneType scene = SceneManager::Instance()->CurrScene();
    return scene == SceneType::Init || scene == SceneType::Patch || scene == SceneType::LoadBaseResources;
}

void GameLogin::OnPause(bool isPause)
{
    const double now = Clock::RealTime();
    if (!isPause) {
        if (IsAppStarting())
            return;
        // Paused at 100 and back at 130, the player was away for 30 seconds, and only more than
        // PAUSE_WAIT_TIMEOUT leads to a new login.
        if (now - _lastPauseTime > GameScript::globalData->GetFloat("PAUSE_WAIT_TIMEOUT"))
            ForceRelogin();
    }
    _lastPauseTime = now;
}

// Going offline is only noted. Coming back on the same kind of network then differs from the noted
// NotConnect, so it starts a login just as a switch between two kinds does. While a login is open
// the change is noted and nothing more.
void GameLogin::OnChangeConnectionType(ConnectionType connType)
{
    if (connType == ConnectionType::None)
        connType = ConnectionType::NotConnect;
    else if (connType == _lastConnType || IsAppStarting())
        return;
    else if (connType != ConnectionType::NotConnect && !_isJobOpen)
        ForceRelogin();
    _lastConnType = connType;
}

Routine GameLogin::WatchBackgroundOnDisconnect()
{
    const double begin = Clock::RealTime();
    while (gameNetworkManager->IsConnected())
        co_await NextFrame();
    // Another device with this account throws out this one, and comes back by itself, too: it would never end.
    if (_isReturn && Clock::RealTime() - begin < kShortStay) {
        AskToRetry(Text(TextId::SignInFailed));
        co_return;
    }
    // Start() and not ForceRelogin(), which would clear the flag again. For example, a wanted
    // session lost after 5 seconds is renewed; if the renewed one is lost after 4, the player is
    // asked, but after 60 it is renewed once more.
    _isReturn = true;
    Start();
}

// --- its steps

static void ShowOverlay(bool isShown)
{
    if (SceneObject* const overlay = UIManager::Instance()->reloginObj())
        overlay->SetActive(isShown);
}

// Servers that take no logins say why on their status page. One that can't be read holds nobody up.
Routine GameLogin::CheckAndRelogin()
{
    std::string refusal;
    const WWWRequester::Answer onAnswer = { this,
        [&refusal](const WWWRequester::Request& request) {
            if (!request->IsValid())
                LogWriter::WriteErrorAll("[Login] ServerStatusUrl api error: req is null or timed out");
            else if (request->IsError())
                LogWriter::WriteErrorAll("[Login] ServerStatusUrl api error: {}", request->GetErrorMessage());
            else if (!Util::IsTrimEqual(request->GetText(), "ok", true))
                refusal = Trim(request->GetText());
        } };
    co_await WWWRequester::Instance()->CallCoroutine(
        GameScript::globalData->GetData("SERVER_STATUS_API_URL_REAL").value_or(""), onAnswer, kStatusTimeout);
    if (refusal.empty()) {
        co_await Relogin();
        co_return;
    }
    // React() isn't reached on this path, so _isJobOpen stays set while the box is up, and
    // RequireSession() starts nothing behind it.
    ShowOverlay(false); // of a login that this one has ended
    AskToRetry(refusal);
}

Routine GameLogin::Relogin()
{
    if (!IsAppStarting() && SceneManager::Instance()->CurrScene() != SceneType::Reload)
        ShowOverlay(true);
    gameNetworkManager->Disconnect(HoldemDisconnectReason::Reconnect);
    co_await Login();
    React();
}

Routine GameLogin::Login()
{
    LogWriter::WriteInfoAll("[Network] Start Login Transaction");
    _state = State::StartTransaction;
    _lastLoginType = LoginUserType::None;
    co_await ConnectToLoginServer();
    if (HasFailed())
        co_return;

    const LastLoginData::Login saved = GetLastLogin();
    if (_lastLoginType != LoginUserType::Facebook)
        FacebookAccountProc::LeaveNetwork();
    // Without a saved key there is no account to return to, so a guest is created.
    const bool isNeedCreateGuest = Util::IsTrimNullOrEmpty(saved.AccessKey);
    LogWriter::WriteInfoAll("[Network] Login To GameServer: loginType: {}, UniqueID: {}, isNeedCreateGuest: {}",
        EnumName(_lastLoginType), saved.UniqueId, PrintBool(isNeedCreateGuest));

    co_await ConnectToGameServer(saved.AccessKey);
    if (HasFailed())
        co_return;
    co_await LoginAccount(isNeedCreateGuest);
    // A failed step keeps its own state, from which React() picks the answer to the player.
    if (!HasFailed())
        _state = State::Succeeded;
}

Routine GameLogin::ConnectToLoginServer()
{
    _state = State::ConnectToLoginServer;
    co_await ConnectToServer(loginNetworkManager, isTestLoginServer ? testLoginServerIp : loginServerIp,
        isTestLoginServer ? testLoginServerPort : loginServerPort, State::ConnectToLoginServerSucceeded);
}

Routine GameLogin::ConnectToGameServer(std::string accessKey)
{
    co_await QueryServerInfo(std::move(accessKey));
    if (HasFailed())
        co_return;
    // Once the game server's address is known, the login server isn't needed for the rest of the
    // chain.
    loginNetworkManager->Disconnect(HoldemDisconnectReason::Unused);
    _state = State::ConnectToGameServer;
    co_await ConnectToServer(gameNetworkManager, gameServerIP, gameServerPort, State::ConnectToGameServerSucceeded);
}

namespace {
// Notes that the server has shaken hands, for as long as somebody waits for it.
struct Approval : Entity {
    void Give() { IsGiven = true; }
    bool IsGiven = false;
};
} // namespace

Routine GameLogin::ConnectToServer(
    Ref<NetworkManager> destination, std::string serverIp, int serverPort, State succeeded)
{
    // An old session must be gone completely before Connect(), hence the wait for the connection
    // to become idle.
    if (destination->IsValidSession()) {
        destination->Disconnect(HoldemDisconnectReason::Reconnect);
        while (!destination->IsIdle())
            co_await NextFrame();
    }
    // There is always a first try, and no delay follows the last. With 3 tries, 5 seconds for each
    // and a delay of 1, giving up takes about 3 * 5 + 2 * 1 = 17 seconds. A limit of 2.5 also
    // means 3 tries, as 3 is the first count to reach it.
    for (int tryCount = 1;; ++tryCount) {
        Approval approval;
        destination->onApproved.Add(&approval, &Approval::Give);
        destination->Connect(serverIp, serverPort);
        LogWriter::WriteInfoAll("[Network] Trying connect to server {0}...({1}/{2})", destination->category(), tryCount,
            PrintNumber(kServerConnMaxTryCnt));
        co_await TimerOld::WaitForFinish(
            [&approval] { return approval.IsGiven; }, TimeFuncType::RealTime, kServerConnTimeoutPerTrying);
        if (approval.IsGiven) {
            _state = succeeded;
            co_return;
        }
        LogWriter::WriteInfoAll("[Network] Server connection timeout: {}", destination->category());
        destination->Disconnect(HoldemDisconnectReason::Reconnect);
        if (float(tryCount) >= kServerConnMaxTryCnt)
            break;
        co_await Seconds { kServerConnReconnDelay };
    }
    _state = State::Failed;
}

// The answer's handler has set the state by then.
Routine GameLogin::QueryServerInfo(std::string accessKey)
{
    // Set before sending, because WaitForAnswer() takes any other state for an answer.
    _state = State::RequestQueryServerInfo;
    HoldemPacket<Request::ServerInfo> packet;
    packet.Context.Version = ApplicationManager::Instance()->gameVersion;
    packet.Context.AccessKey = std::move(accessKey);
    // The test server is named only if both its address and its port are there; half a setting is
    // ignored.
    if (isTestGameServer && !Util::IsTrimNullOrEmpty(testGameServerIp) && testGameServerPort != 0) {
        packet.Context.ServerIP = testGameServerIp;
        packet.Context.ServerPort = testGameServerPort;
    }
    packet.FinalizeMark();
    loginNetworkManager->SendPacket(packet);

    co_await WaitForAnswer(State::RequestQueryServerInfo, loginNetworkManager, kServerConnServerInfoWaitTimeout);
}

// Both requests end with the list of tables. The key is that of this login, not the saved one.
Routine GameLogin::LoginAccount(bool isNeedCreateGuest)
{
    _state = State::RequestLoginAccount;
    if (isNeedCreateGuest) {
        HoldemPacket<Request::CreateAccount> packet({ .AccessKey = gameServerAccessKey });
        packet.FinalizeMark();
        gameNetworkManager->SendPacket(packet);
    } else {
        HoldemPacket<Request::LoginAccount> packet({ .AccessKey = gameServerAccessKey });
        packet.FinalizeMark();
        gameNetworkManager->SendPacket(packet);
    }
    // The wait ends at the first change of the state. A handler that changed it before the tables
    // have come would let Login() report success too early.
    co_await WaitForAnswer(State::RequestLoginAccount, gameNetworkManager, kServerConnLoginWaitTimeout);
}

// Handlers change the state. None will any more when the server has hung up.
Routine GameLogin::WaitForAnswer(State asked, Ref<NetworkManager> server, float timeout)
{
    const auto isOver = [this, asked, server] { return _state != asked || server->IsOver(); };
    co_await TimerOld::WaitForFinish(isOver, TimeFuncType::RealTime, timeout);
    // A timeout and a server that hung up both leave the state as it was, so this one test covers
    // the two.
    if (_state == asked)
        _state = State::Failed; // the answer may still come
    else if (HasFailed())
        server->Disconnect(HoldemDisconnectReason::Unused); // who wasn't let in asks for nothing more
}

// --- how it ends

void GameLogin::React()
{
    // Has to be cleared before Succeed(): IsLoggedIn() is false while it is set, and listeners of
    // onLogin such as DeepLinkFlusher ask that and would send nothing.
    _isJobOpen = false;
    if (_state == State::RestartTransaction) {
        if (++_restartsInRow < kMaxRestartsInRow) {
            LogWriter::WriteInfoAll("[Network] Restart Login Transaction");
            Start();
            return;
        }
        _state = State::Failed; // or it would go on like this for ever
    }
    _restartsInRow = 0;
    ShowOverlay(false);
    const bool isPlayersWish = std::exchange(_isPlayersWish, false);
    if (_state == State::Succeeded)
        Succeed();
    else if (_state == State::InvalidVersion)
        AskForUpdate(!isPlayersWish);
    else
        AskToRetry(Text(TextId::SignInFailed));
}

void GameLogin::Succeed()
{
    // Stands before the early return below, so that a session is watched even when nobody listens
    // to onLogin.
    StartRoutine(WatchBackgroundOnDisconnect());
    if (std::exchange(_isSignedOut, false))
        WhenBack::Tell(TextId::SignedOut);
    if (onLogin.IsEmpty())
        return;
    // The place in a tournament stays until the player has read it.
    PopupManager* const popups = PopupManager::Instance();
    popups->CloseAllPopupsTargetExceptFor(popups->popupDefaultTarget(), PopupType::TournamentResult, true, false);
    onLogin();
}

void GameLogin::AskToRetry(const std::string& text)
{
    // The box opens later. If a new login calls CloseQuestion() before that, there is no box to
    // close yet, and this flag tells the callback to do it.
    _isAsking = true;
    const UIManager::Result onOpened = { this, [this](IPopup* box) {
                                            _question = box;
                                            if (!_isAsking)
                                                CloseQuestion(); // another login has begun meanwhile
                                        } };
    // Not on a table: he may look at another one.
    StartRoutine(RetryWhenClosed(UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { text }, onOpened)));
}

// However the box goes: the player closes it, or a change of scenes does.
Routine GameLogin::RetryWhenClosed(RoutineHandle opening)
{
    // Without this wait a box that isn't up yet would look like one already closed, and the login
    // would start before the player has read anything.
    co_await opening;
    while (PopupManager::Instance()->IsOpenedPopup(_question))
        co_await NextFrame();
    ForceRelogin();
}

void GameLogin::CloseQuestion()
{
    // Cleared even when no box is up, for the sake of one that is still opening.
    _isAsking = false;
    if (const Ref<IPopup> question = std::exchange(_question, nullptr))
        PopupManager::Instance()->ClosePopup(question);
}

bool GameLogin::IsLoggedIn() const
{
    // The state alone isn't enough. It stays Succeeded after the connection is lost, and also at
    // the start of a relogin until the status page has answered; the other two conditions cover
    // these times.
    return _state == State::Succeeded && !_isJobOpen && gameNetworkManager->CanSend();
}

void GameLogin::AskForUpdate(bool isManaged)
{
    UIManager* const ui = UIManager::Instance();
    // Another login may end with InvalidVersion while the notice of an earlier one is still open.
    if (ui->IsOpenedPopupCommon(PopupType::AppUpdate, false))
        return;
    const auto onAnswer = [this](bool isYes) {
        if (isYes)
            OpenStorePage();
        if (!IsAppStarting())
            return; // the next login asks again
        // There is nothing behind the notice: it is there again when the player comes back without a new version.
        if (isYes)
            AskForUpdate(false);
        else
            App::Get().Quit();
    };
    ui->OpenPopupCommon(
        AppUpdatePopupData { AppUpdatePopupData::Type::OkOnly, Text(TextId::NewVersionNeeded), isManaged, onAnswer });
}
