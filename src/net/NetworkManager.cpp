/*
 * Runs one link from the main thread. Init creates the client and starts UpdateFrame, so it must
 * come before Connect, which uses the client unchecked. Each round of UpdateFrame first drains the
 * observer's events, which decide whether packets may be sent, and then runs the commands that
 * wait. _connectSession is kept after a close, so that late events can still be matched to it and
 * its state can still be asked.
 */
#include "net/NetworkManager.h"

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/App.h"
#include "engine/net/IoThreads.h"
#include "net/NetworkEventObserver.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/Command.h"

using Kuv::Net::CommandClient;
using Kuv::Net::NetError;
using Kuv::Net::NetState;

void NetworkManager::OnCreated()
{
    Component::OnCreated();
    packetHandler = &Object().AddComponent<NetworkPacketDispatcherHandler>();
}

void NetworkManager::Init(InitDesc desc)
{
    _desc = std::move(desc);
    // Reads _desc, not desc, which was moved from on the line before.
    _clientInstance =
        std::make_shared<CommandClient>(_desc.sendBufferSize, _desc.receiveBufferSize, _desc.maxCommandQueueCount);
    // Comes before the first Start, which Connect calls, so that no event is lost.
    _networkEventObserver = NetworkEventObserver::Watch(*_clientInstance);
    App::Get().AddPending(&IoThreads::IsBusy);
    StartRoutine(UpdateFrame());
}

void NetworkManager::OnDestroyed()
{
    // Either pointer may be null here, for the component can be destroyed before Init or before
    // the first Connect.
    if (_connectSession)
        _connectSession->Abandon();
    if (_clientInstance)
        _clientInstance->Stop();
    Component::OnDestroyed();
}

void NetworkManager::OnAppPause(bool paused)
{
    if (_clientInstance)
        _clientInstance->GoOnReceiving(!paused);
    if (paused)
        return;
    // The delay starts on the return, not on the pause, so the time spent in the background does
    // not use it up.
    _moveFrameDelayed = true;
    _startTimeMoveFrameDelayed = Clock::RealTime();
}

void NetworkManager::Connect(const std::string& serverIp, int serverPort)
{
    if (IsConnected())
        return LogWriter::WriteWarningAll(
            "[Network] Already connected to server. session=({0})", _connectSession->ToString());
    LogWriter::WriteInfoAll(
        "[Network] connect to server. [ConnectServer({0}, {1}, {2})]", category(), serverIp, serverPort);
    _clientInstance->Start();
    // An approval belongs to one session. If it were kept, CanSend would be true as soon as the
    // new session is connected, before its own handshake is done.
    _packetSendingApproved = false;
    _moveFrameDelayed = false; // what the last session has left is handled before the new one's
    if (_connectSession)
        _connectSession->Abandon();
    _connectSession = _clientInstance->Connect(category(), serverIp, serverPort);
}

void NetworkManager::Disconnect(HoldemDisconnectReason reason)
{
    _packetSendingApproved = false;
    if (!_connectSession)
        return;
    _clientInstance->HardDisconnect(*_connectSession, "HoldemDisconnectReason", EnumName(reason));
    // The pointer stays set, so IsValidSession remains true after a disconnect.
    _connectSession->Abandon();
}

void NetworkManager::SendPacket(Kuv::Net::KuvPacket& packet)
{
    const uint32_t session = _connectSession ? _connectSession->SID.load() : 0;
    // Send is not called at all unless CanSend holds, which also covers the case without a
    // session, where the id is 0.
    const bool isSent = CanSend() && _clientInstance->Send(packet, session);
    // Filled in after Send, because sending writes the length that travelled into the head; the
    // log then shows the coded length, not the plain one. A sent ECHO is not logged.
    const std::vector<std::string> values { category(), std::to_string(session), std::to_string(packet.Header.Command),
        std::to_string(packet.Header.Category), std::to_string(packet.Header.BodyLength) };
    if (!isSent)
        LogWriter::WriteWarningAll(
            FillPlaceholders("[Network] Fail packet sending [SendPacketFail({0}, {1}, {2}, {3}, {4}]", values));
    else if (packet.Header.Command != uint16_t(Command::ECHO))
        LogWriter::WriteInfoAll(
            FillPlaceholders("[Network] Packet sent. [SendPacket({0}, {1}, {2}, {3}, {4}]", values));
}

// A step a frame: first what happened to the link, then the commands that wait.
Routine NetworkManager::UpdateFrame()
{
    for (;;) {
        CheckNetworkState();
        // Those that come meanwhile have their turn in the next frame: there may be no end to them.
        for (size_t count = _clientInstance->WaitingCommands(); count > 0; --count) {
            // Asked again before each command. With 3 commands waiting, a delay spreads them over
            // the next 3 frames; if it ends midway, the rest run in a single frame. The link's
            // events wait until the counted commands are done.
            if (IsMoveFrameDelayed())
                co_await NextFrame();
            MoveFrame();
        }
        _clientInstance->GoOnReceiving(true);
        co_await NextFrame();
    }
}

void NetworkManager::CheckNetworkState()
{
    for (;;) {
        const NetworkEventObserver::EventData event = _networkEventObserver->Pop();
        // Pop returns the type None when the queue is empty, which ends the loop.
        if (event.type == NetworkEventType::None)
            return;
        const std::string session = event.session ? event.session->ToString() : "";
        // A session that was replaced may still report; only the current one decides what may be sent.
        const bool isCurrent = event.session == _connectSession;
        switch (event.type) {
        case NetworkEventType::Stop:
            LogWriter::WriteDebugAll("[Network] Stop name={}", category());
            break;
        case NetworkEventType::Error:
            LogError(event.data, session);
            break;
        case NetworkEventType::KuvException:
            LogWriter::WriteDebugAll("[Network] KuvException session={}", session);
            break;
        default:
            LogWriter::WriteDebugAll("[Network] {} session={}", EnumName(event.type), session);
            // Approve sets the flag and the other types that get here, Connect, Disconnect and
            // Start, clear it.
            if (isCurrent)
                _packetSendingApproved = event.type == NetworkEventType::Approve;
            // Raised after the flag is set, so that a handler of onApproved can send at once. As
            // the flag was assigned just above, it can only be true here for an Approve.
            if (isCurrent && _packetSendingApproved)
                onApproved();
        }
    }
}

void NetworkManager::LogError(int error, const std::string& session) const
{
    const std::vector<std::string> values { session, EnumName(NetError(error)) };
    if (NetError(error) == NetError::NotExistCmdInTable)
        LogWriter::WriteWarningAll(
            FillPlaceholders("[Network] Not Exist Cmd In Table [[session({0}) error({1})]]", values));
    else
        LogWriter::WriteErrorAll(FillPlaceholders("[Network] Error [[session({0}) error({1})]]", values));
}

bool NetworkManager::IsMoveFrameDelayed()
{
    // Not a mere query: it also ends the delay when its time is up. With a limit of 3 seconds and
    // a return at real time 100, the first call at 103 or later clears the flag.
    if (Clock::RealTime() - _startTimeMoveFrameDelayed >= _desc.maxSecsMoveFrameDelayed)
        _moveFrameDelayed = false;
    return _moveFrameDelayed;
}

// A handler that fails costs one message.
void NetworkManager::MoveFrame()
{
    // An exception that got past this would end the coroutine UpdateFrame, and no later event or
    // command would be handled.
    try {
        _clientInstance->MoveFrame();
    } catch (...) {
        ReportCurrentException();
    }
}

bool NetworkManager::IsIdle() const { return _connectSession && _connectSession->State() == NetState::Idle; }
bool NetworkManager::IsConnected() const { return _connectSession && _connectSession->State() == NetState::Connected; }
bool NetworkManager::HasHandledAll() const { return !_clientInstance || _clientInstance->WaitingCommands() == 0; }
// Both parts are needed: after a close the approval stays set until CheckNetworkState sees the
// event, while the session's state can already have changed.
bool NetworkManager::CanSend() const { return IsConnected() && _packetSendingApproved; }
