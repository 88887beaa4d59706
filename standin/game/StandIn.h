#pragma once
#include <ctime>
#include <set>

#include "standin/game/MessageServer.h"
#include "standin/game/ServerThread.h"
#include "standin/game/WebPages.h"
#include "standin/game/account/AccountBook.h"
#include "standin/game/account/GameLevels.h"
#include "standin/game/table/TableScript.h"
#include "standin/web/PhotoFolder.h"

class CardRoom;

struct StandInSetup {
    std::string File; // keeps the players, and the ports to be taken again; without it all are new each time
    uint16_t LoginPort = 0, GamePort = 0; // wanted on the first run; 0 is any
    std::string Content; // the folder with the game's tables; without it no table is open to play at
    std::string Photos; // the folder with those that players have uploaded
};

// The servers that the client plays against here, on this machine's own ports and on a thread of their own. All may
// be scripted from any thread while they run:
//
//   StandIn servers;
//   servers.On<Request::JoinGame>([](Player& player, const Request::JoinGame&) {
//       return Response::JoinGame { .Result = int16_t(ResultCode::NotExistEmptyTable) };
//   });
//   servers.Login().Refuse(ResultCode::InvalidAccessKey);
//
// Made after the app that a test steps, they follow its clock, and App::Step waits for what they send.
class StandIn {
public:
    explicit StandIn(StandInSetup setup = {});
    ~StandIn();

    uint16_t LoginPort() const { return _login->Port(); }
    uint16_t GamePort() const { return _game->Port(); }

    // Replaces the handler of a request. A handler that returns no answer sends what it likes, script or not.
    template <class T, class F> void On(F handler)
    {
        _thread->Call([&] { ServerOf(T::Wire.Number).template On<T>(std::move(handler)); });
    }

    // What becomes of the next answers, and of the handshakes with which connections begin.
    AnswerScript& Login() { return _login->Answers; }
    AnswerScript& Game() { return _game->Answers; }
    AnswerScript& LoginHandshake() { return _login->Handshakes; }
    AnswerScript& GameHandshake() { return _game->Handshakes; }
    AnswerScript& Page(const std::string& path) { return _web->Script(path); }
    // The next cards and what bots do.
    TableScript& Play() { return _play; }
    // Has the page "/status", which lets logins begin, and whatever a test adds.
    WebServer& Web() { return _web->Server(); }

    // Away, both refuse every connection and have cut all that were there.
    void GoAway();
    void ComeBack();

    // For each player who is logged in, on the servers' thread: sends him something, changes his account…
    void ForEachPlayer(const std::function<void(Player& player)>& work);
    // What a player gets between his profile and the end of his login.
    void OnEntry(std::function<void(Player& player)> work);
    void Enter(Player& player);
    // When he has gone: his client, or the network, has ended the connection.
    void OnExit(std::function<void(Player& player)> work);

    // From now on it runs, or runs no more; who is logged in is told. Any thread.
    void StartEvent(EventCode code);
    void EndEvent(EventCode code);

    // Every message that came in since the last call, per server in order: "Request::LoginAccount {AccessKey: …}".
    std::vector<std::string> TakeReceived();

    // For handlers, on the servers' thread.
    AccountBook& Accounts() { return _accounts; }
    CardRoom& Tables() { return *_tables; }
    const GameLevels& Levels() const { return _levels; }
    const std::string& Content() const { return _content; } // the folder with the game's tables; may be empty
    PhotoFolder& Photos() { return _photos; }
    double Now() { return _thread->Time(); }
    // Seconds since 1970, which pass as Now() does.
    uint64_t Date() { return uint64_t(double(_startDate) + Now()); }
    const std::set<EventCode>& EventsOn() const { return _eventsOn; }
    bool IsEventOn(EventCode code) const { return _eventsOn.contains(code); }
    void After(double seconds, std::function<void()> work) { _thread->After(seconds, std::move(work)); }
    // Logged in.
    std::shared_ptr<Player> FindPlayer(uint64_t uid) const;

    // Anybody's account, whether he is logged in, away or a bot; from any thread.
    std::optional<PlayerAccount> FindAccount(uint64_t uid) const;
    // What changes is stored, and told to who is there.
    void ChangeAccount(uint64_t uid, const std::function<void(PlayerAccount& account)>& work);
    void ChangeBankroll(uint64_t uid, int64_t amount, ChipsReason reason = ChipsReason::None);
    // Between his bankroll and a table, where he has so many afterwards.
    void MoveChips(uint64_t uid, int64_t toBankroll, uint32_t table, uint64_t atTable);
    // False when every slot is taken.
    bool GiveItem(uint64_t uid, uint32_t item);
    // False when this slot doesn't hold it.
    bool TakeItem(uint64_t uid, uint16_t slot, uint32_t item);

private:
    MessageServer& ServerOf(Command request);
    std::unique_ptr<MessageServer> OpenServer(
        const std::string& name, Kuv::Net::CmdCategory category, uint16_t wantedPort);
    void PrepareAccounts();

    mutable AccountBook _accounts;
    const std::shared_ptr<ServerThread> _thread = std::make_shared<ServerThread>();
    const std::unique_ptr<MessageServer> _login, _game;
    const std::shared_ptr<WebPages> _web = std::make_shared<WebPages>(_thread);
    std::vector<std::function<void(Player&)>> _entry, _exit;
    const std::string _content;
    const GameLevels _levels;
    PhotoFolder _photos;
    TableScript _play;
    std::set<EventCode> _eventsOn { EventCode::DailyLogin, EventCode::TimeWinLoseBonus, EventCode::FirstPurchaseBonus };
    const std::time_t _startDate = std::time(nullptr);
    std::unique_ptr<CardRoom> _tables;
};
