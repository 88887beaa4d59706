/*
 * Ties a client to a working copy of its account. ShowKey and Refresh load the copy from the
 * account book, handlers change it in place, and Save writes it back when its serialised bytes
 * differ from those in _saved. Work that is put off runs through the server thread and is followed
 * by a Save of its own.
 */
#include "standin/game/account/Player.h"

#include "standin/game/ServerThread.h"
#include "standin/game/account/AccountBook.h"
#include "standin/game/account/PlayerAccount.h"

// Account refers into _account, which is declared first and so exists when the reference is bound.
Player::Player(ClientSession client, ServerThread& thread, AccountBook& accounts)
    : _account(std::make_shared<PlayerAccount>())
    , Account(*_account)
    , _client(std::move(client))
    , _thread(thread)
    , _accounts(accounts)
{
}

bool Player::HasAccount() const { return Account.Uid() != 0; }

LoginUserType Player::Kind() const { return Account.Kind; }

void Player::After(double seconds, std::function<void(Player&)> work)
{
    // The weak pointer lets a player be destroyed while work is waiting. It needs a Player owned
    // by a shared_ptr; otherwise it is empty and the work never runs.
    _thread.After(seconds, [weak = weak_from_this(), work = std::move(work)] {
        const auto player = weak.lock();
        if (!player)
            return;
        work(*player);
        player->Save();
    });
}

void Player::ShowKey(const Struct::Secret& key)
{
    if (auto account = _accounts.FindKey(key.value_or(""))) {
        Account = std::move(*account);
        Refresh();
    }
}

void Player::Refresh()
{
    // The account must be in the book, since value() throws when nothing is found.
    Account = _accounts.Find(Account.Uid()).value();
    _saved.clear();
    WriteMessage(Account, _saved);
}

void Player::Save()
{
    if (!HasAccount())
        return;
    Bytes data;
    WriteMessage(Account, data);
    if (data == _saved)
        return;
    // BeforeSave may change the account, so it is serialised once more; otherwise _saved would
    // differ from what was stored.
    if (IsLoggedIn && _accounts.BeforeSave) {
        _accounts.BeforeSave(*this);
        data.clear();
        WriteMessage(Account, data);
    }
    _accounts.Save(Account);
    _saved = std::move(data);
}

void Player::ChangeBankroll(int64_t amount, ChipsReason reason)
{
    // A negative amount wraps in the cast and still subtracts: 1000 with -300 gives 700. The
    // bankroll must cover it, or the sum wraps to a huge number.
    Account.Profile.Bankroll += uint64_t(amount);
    TellBankroll(amount, reason);
}

void Player::TellBankroll(int64_t change, ChipsReason reason)
{
    Send(Notify::UserChangeBankroll { .PlayerUid = Account.Uid(),
        .Bankroll = Account.Profile.Bankroll,
        .ChangeAmount = uint64_t(std::abs(change)),
        .IsIncrease = change > 0,
        .Reason = int16_t(reason) });
}
