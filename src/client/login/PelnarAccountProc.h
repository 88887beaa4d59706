#pragma once
#include "client/login/IAccountProc.h"

// The game's own account, with a login id and a password. The client can log in with a saved one, but not make it.
class PelnarAccountProc : public IAccountProc {
public:
    void LinkAccountFromGuest() override { }
    bool CheckValid() override { return true; }
    void ExpireSession() override;
};
