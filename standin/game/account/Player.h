#pragma once
#include "protocol/GameTypes.h"
#include "standin/session/ClientSession.h"

class AccountBook;
struct PlayerAccount;
class ServerThread;

// A client, and whose account it uses once it has shown a key. To be used on the servers' thread.
class Player : public std::enable_shared_from_this<Player> {
    const std::shared_ptr<PlayerAccount> _account; // apart: who only sends something needn't know all that it holds

public:
    Player(ClientSession client, ServerThread& thread, AccountBook& accounts);

    template <class T> void Send(T message) { _client.Send(std::move(message)); }
    void Disconnect() { _client.Disconnect(); }
    // Once what runs now is done, or so many seconds later; not when the client has gone by then.
    void Then(std::function<void(Player&)> work) { After(0, std::move(work)); }
    void After(double seconds, std::function<void(Player&)> work);

    // Without an account it has the user id 0.
    PlayerAccount& Account;
    bool HasAccount() const;
    LoginUserType Kind() const;
    bool IsLoggedIn = false;
    double LastAnswer = 0; // when it goes out
    void ShowKey(const Struct::Secret& key);
    // Takes over what has changed in the account since he showed his key.
    void Refresh();
    // Everything that a handler changed is saved after it.
    void Save();

    void ChangeBankroll(int64_t amount, ChipsReason reason = ChipsReason::None);
    void TellBankroll(int64_t change, ChipsReason reason = ChipsReason::None);

private:
    ClientSession _client;
    ServerThread& _thread;
    AccountBook& _accounts;
    Bytes _saved;
};
