#pragma once

// What a login needs to know of one kind of account.
class IAccountProc {
public:
    virtual ~IAccountProc() = default;
    // Starts binding the guest, as whom the player is logged in, to an account of this kind.
    virtual void LinkAccountFromGuest() = 0;
    // May a saved login of this kind be used now?
    virtual bool CheckValid() = 0;
    // Forgets this kind's login, for another kind is in use.
    virtual void ExpireSession() = 0;
};
