#pragma once
#include "client/login/IAccountProc.h"

struct SocialResult;

// An account that is bound to the player's social network. It is valid while he is logged in there.
class FacebookAccountProc : public IAccountProc {
public:
    void LinkAccountFromGuest() override;
    bool CheckValid() override;
    void ExpireSession() override;
    // The session that the player has just begun to link his account stays until the server has answered.
    static void LeaveNetwork();

private:
    static void OnLogin(const SocialResult& result, double seconds);
};
