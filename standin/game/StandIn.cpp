/*
 * Puts the servers together and gives the features one way to reach players and accounts. The
 * constructor opens the login and game servers, repairs the accounts, makes the tables and lets
 * the features add their handlers, all around one ServerThread. Changes to an account go through
 * ChangeAccount, which works on the live copy of a logged-in player or else on the stored one, and
 * then saves it. Functions that wrap their work in Call may be used from other threads; the rest
 * rely on being on the servers' thread already.
 */
#include "standin/game/StandIn.h"

#include "engine/core/App.h"
#include "protocol/Command.h"
#include "protocol/EventMessages.h"
#include "standin/game/Features.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"

using Kuv::Net::CmdCategory;

StandIn::StandIn(StandInSetup setup)
    : _accounts(setup.File)
    , _login(OpenServer("login_port", CmdCategory::LOGINSERVER, setup.LoginPort))
    , _game(OpenServer("game_port", CmdCategory::GAMESERVER, setup.GamePort))
    , _content(std::move(setup.Content))
    , _levels(GameLevels::Read(_content))
    , _photos(setup.Photos)
{
    // On the servers' thread, as handlers will be, and waited for, so accounts, tables and
    // features are complete when the constructor returns. The accounts come first: chips left at
    // tables of the last run go home before new tables exist.
    _thread->Call([this] {
        PrepareAccounts();
        _tables = std::make_unique<CardRoom>(*this);
        AddFeatures(*this);
    });
    _game->Gone = [this](Player& player) {
        for (const auto& work : _exit)
            work(player);
    };
    Web().Answer("/status", { .Body = "ok" });
    if (App::IsRunning())
        App::Get().AddPending([web = std::weak_ptr(_web)] {
            // The app may ask after these servers are gone. The weak pointer then yields nothing,
            // and the answer is that nothing is pending.
            const auto running = web.lock();
            return running && running->IsBusy();
        });
}

StandIn::~StandIn()
{
    GoAway(); // nobody sits down any more
    _thread->Call([this] { _tables->Close(); });
    // Comes last, since Call needs the thread to run its work. Whatever is still queued for later
    // is dropped before the members it might use are destroyed.
    _thread->Stop();
}

// On the port of the last run, so that a client that plays on finds it again.
std::unique_ptr<MessageServer> StandIn::OpenServer(const std::string& name, CmdCategory category, uint16_t wantedPort)
{
    // Stores the port that was really taken, not the one asked for. If 0 yields 50123, the next
    // run with the same file asks for 50123.
    const auto open = [&](uint16_t port) {
        auto server = std::make_unique<MessageServer>(*_thread, _accounts, category, port);
        _accounts.SetSetting(name, server->Port());
        return server;
    };
    try {
        // A stored port wins over the wanted one, which counts only while none is stored.
        return open(uint16_t(_accounts.Setting(name, wantedPort)));
    } catch (const std::runtime_error&) {
        return open(0); // another program has it
    }
}

void StandIn::PrepareAccounts()
{
    for (int i = 0; i < Bot::kCount; ++i) {
        if (!_accounts.Find(Bot::UidOf(i)))
            _accounts.Save(Bot::FirstAccount(i));
    }
    // The last run was killed.
    for (const PlayerAccount& account : _accounts.All()) {
        // Chips still noted at a table return to the bankroll: 5000 at table 7 become +5000, and
        // the note for table 7 goes. All gives copies, so changing the accounts doesn't disturb
        // this loop.
        for (const auto& [table, chips] : account.AtTables)
            MoveChips(account.Uid(), int64_t(chips), table, 0);
    }
}

MessageServer& StandIn::ServerOf(Command request) { return request == Command::SERVER_INFO ? *_login : *_game; }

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
            // Saved after each player's work, so the work may change the account without storing
            // it itself.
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

std::optional<PlayerAccount> StandIn::FindAccount(uint64_t uid) const
{
    std::optional<PlayerAccount> account;
    _thread->Call([&] {
        const auto player = FindPlayer(uid);
        // The live account goes first, as it may hold changes that are not stored yet.
        account = player ? player->Account : _accounts.Find(uid);
    });
    return account;
}

// Needs the servers' thread. For an unknown uid the work is not run at all, so callers that take a
// result out of it must start from one that means failure.
void StandIn::ChangeAccount(uint64_t uid, const std::function<void(PlayerAccount&)>& work)
{
    if (const auto player = FindPlayer(uid)) {
        work(player->Account);
        player->Save();
    } else if (auto account = _accounts.Find(uid)) {
        work(*account);
        _accounts.Save(*account);
    }
}

void StandIn::ChangeBankroll(uint64_t uid, int64_t amount, ChipsReason reason)
{
    // A negative amount works by unsigned wrap-around: 1000 plus uint64_t(-300) is 700. Nothing
    // here checks that the bankroll covers it; the caller has to.
    ChangeAccount(uid, [amount](PlayerAccount& account) { account.Profile.Bankroll += uint64_t(amount); });
    if (const auto player = FindPlayer(uid))
        player->TellBankroll(amount, reason);
}

void StandIn::MoveChips(uint64_t uid, int64_t toBankroll, uint32_t table, uint64_t atTable)
{
    // The new note replaces the old one for this table, so atTable is the total there and not a
    // difference. Sitting down with 2000 is toBankroll -2000 and atTable 2000; leaving with 2600
    // is 2600 and 0, which leaves no note.
    ChangeAccount(uid, [&](PlayerAccount& account) {
        account.Profile.Bankroll += uint64_t(toBankroll);
        if (account.AtTables)
            std::erase_if(*account.AtTables, [table](const auto& chips) { return chips.Table == table; });
        if (atTable > 0)
            account.AtTables.Add({ table, atTable });
    });
    if (const auto player = FindPlayer(uid); player && toBankroll != 0)
        player->TellBankroll(toBankroll);
}

bool StandIn::GiveItem(uint64_t uid, uint32_t item)
{
    // Stays empty when there is no free slot or no such account; both make the result false.
    std::optional<uint16_t> slot;
    ChangeAccount(uid, [&](PlayerAccount& account) { slot = account.Property.Add(item, _levels.InventorySize); });
    if (const auto player = FindPlayer(uid); player && slot)
        player->Send(Notify::InventoryItemInfo { .SlotItemInfo = Struct::ItemInfo { *slot, item } });
    return slot.has_value();
}

bool StandIn::TakeItem(uint64_t uid, uint16_t slot, uint32_t item)
{
    bool isTaken = false;
    ChangeAccount(uid, [&](PlayerAccount& account) { isTaken = account.Property.Remove(slot, item); });
    // An emptied slot is told as one that holds item 0.
    if (const auto player = FindPlayer(uid); player && isTaken)
        player->Send(Notify::InventoryItemInfo { .SlotItemInfo = Struct::ItemInfo { slot, 0 } });
    return isTaken;
}

void StandIn::OnEntry(std::function<void(Player&)> work)
{
    _thread->Call([&] { _entry.push_back(std::move(work)); });
}

void StandIn::Enter(Player& player)
{
    // In the order in which the features registered, which is also the order in which the client
    // gets what they send.
    for (const auto& work : _entry)
        work(player);
}

void StandIn::OnExit(std::function<void(Player&)> work)
{
    _thread->Call([&] { _exit.push_back(std::move(work)); });
}

std::vector<std::string> StandIn::TakeReceived()
{
    std::vector<std::string> received;
    _thread->Call([&] {
        // All of the login server's messages come before the game server's, whichever arrived
        // first.
        received = _login->TakeReceived();
        for (std::string& message : _game->TakeReceived())
            received.push_back(std::move(message));
    });
    return received;
}

void StandIn::StartEvent(EventCode code)
{
    _thread->Call([&] {
        // Only a real change is announced, so starting an event twice tells players once.
        // ForEachPlayer uses Call again, which runs at once here because this is already the
        // servers' thread.
        if (_eventsOn.insert(code).second)
            ForEachPlayer([code](Player& player) { player.Send(Notify::StartEvent { int32_t(code) }); });
    });
}

void StandIn::EndEvent(EventCode code)
{
    _thread->Call([&] {
        if (_eventsOn.erase(code) > 0)
            ForEachPlayer([code](Player& player) { player.Send(Notify::EndEvent { int32_t(code) }); });
    });
}
