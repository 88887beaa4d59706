#pragma once
#include "client/login/IAccountProc.h"

// The account that the client makes by itself. Its login is never forgotten: every other one may fall back on it.
class GuestAccountProc : public IAccountProc {
public:
    void LinkAccountFromGuest() override { }
    bool CheckValid() override { return true; }
    void ExpireSession() override { }
};
