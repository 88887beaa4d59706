#include "standin/game/StandIn.h"
#include "engine/core/App.h"
#include "standin/game/CardRoom.h"
#include "standin/game/Features.h"

using Kuv::Net::CmdCategory;

StandIn::StandIn(StandInSetup setup)
    : _accounts(setup.File)
    , _login(OpenServer("login_port", CmdCategory::LOGINSERVER, setup.LoginPort))
    , _game(OpenServer("game_port", CmdCategory::GAMESERVER, setup.GamePort))
    , _levels(GameLevels::Read(setup.Content))
    , _tables(std::make_unique<CardRoom>(*this))
{
    for (const auto add : { AddLogins, AddProfiles, AddFreeChips, AddTables, AddHandRanges, AddEvents })
        add(*this);
    Web().Answer("/status", { .Body = "ok" });
    if (App::IsRunning())
        App::Get().AddPending([web = std::weak_ptr(_web)] {
            const auto running = web.lock();
            return running && running->IsBusy();
        });
}

StandIn::~StandIn()
{
    GoAway(); // nobody sits down any more
    _thread->Call([this] { _tables->Close(); });
    _thread->Stop();
}

// On the port of the last run, so that a client that plays on finds it again.
std::unique_ptr<MessageServer> StandIn::OpenServer(const std::string& name, CmdCategory category, uint16_t wantedPort)
{
    const auto open = [&](uint16_t port) {
        auto server = std::make_unique<MessageServer>(*_thread, _accounts, category, port);
        _accounts.SetSetting(name, server->Port());
        return server;
    };
    try {
        return open(uint16_t(_accounts.Setting(name, wantedPort)));
    } catch (const std::runtime_error&) {
        return open(0); // another program has it
    }
}

void StandIn::GoAway()
{
    _thread->Call([this] {
        _login->Close();
        _game->Close();
    });
}

void StandIn::ComeBack()
{
    _thread->Call([this] {
        _login->Open();
        _game->Open();
    });
}

void StandIn::ForEachPlayer(const std::function<void(Player&)>& work)
{
    _thread->Call([&] {
        for (const auto& player : _game->Players()) {
            if (!player->IsLoggedIn)
                continue;
            work(*player);
            player->Save();
        }
    });
}

std::shared_ptr<Player> StandIn::FindPlayer(uint64_t uid) const
{
    for (const auto& player : _game->Players()) {
        if (player->IsLoggedIn && player->Account.Uid() == uid)
            return player;
    }
    return nullptr;
}

uint64_t StandIn::Bankroll(uint64_t uid)
{
    if (const auto player = FindPlayer(uid))
        return player->Account.Profile.Bankroll;
    const auto account = _accounts.Find(uid);
    return account ? account->Profile.Bankroll : 0;
}

void StandIn::ChangeBankroll(uint64_t uid, int64_t amount)
{
    if (const auto player = FindPlayer(uid)) {
        player->ChangeBankroll(amount);
        player->Save();
    } else if (auto account = _accounts.Find(uid)) {
        account->Profile.Bankroll += uint64_t(amount);
        _accounts.Save(*account);
    }
}

void StandIn::OnEntry(std::function<void(Player&)> work)
{
    _thread->Call([&] { _entry.push_back(std::move(work)); });
}

void StandIn::Enter(Player& player)
{
    for (const auto& work : _entry)
        work(player);
}

std::vector<std::string> StandIn::TakeReceived()
{
    std::vector<std::string> received;
    _thread->Call([&] {
        received = _login->TakeReceived();
        for (std::string& message : _game->TakeReceived())
            received.push_back(std::move(message));
    });
    return received;
}
