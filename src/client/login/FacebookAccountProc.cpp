/*
 * Binds a guest's account to the social network and ends that session when it is no longer wanted.
 * LinkAccountFromGuest() starts a fresh login there, OnLogin() judges its outcome, and a good one
 * goes to the server as a LinkFacebook request. While that request is open, neither a second link
 * nor a logout is begun here.
 */
#include "client/login/FacebookAccountProc.h"

#include "client/TapRequests.h"
#include "client/WhenBack.h"
#include "client/facebook/FacebookManager.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/UserData.h"
#include "data/texts/TextId.h"
#include "data/user/LastLoginData.h"
#include "engine/basics/Numbers.h"
#include "protocol/LoginMessages.h"

bool FacebookAccountProc::CheckValid() { return FacebookManager::Instance()->IsLogin(); }

void FacebookAccountProc::ExpireSession()
{
    UserData::lastLogin->DeleteData("Facebook");
    LeaveNetwork();
}

void FacebookAccountProc::LeaveNetwork()
{
    // GameLogin::Login() comes here for every account type but Facebook, so also for a guest who
    // is just linking. Without the second condition a relogin would end the session whose token
    // the open request carries.
    if (FacebookManager::Instance()->IsLogin() && !TapRequests::IsOpen<Request::LinkFacebook>())
        FacebookManager::Instance()->Logout();
}

// The player is always asked who he is.
void FacebookAccountProc::LinkAccountFromGuest()
{
    FacebookManager* const facebook = FacebookManager::Instance();
    if (facebook->IsLoginInProcess() || TapRequests::IsOpen<Request::LinkFacebook>())
        return;
    // For a player who is logged in, Login() would neither ask nor call OnLogin, so the old
    // session has to go first.
    if (facebook->IsLogin()) {
        LogWriter::WriteInfoAll("[Facebook] Facebook logout for relogin. UserId: {}", facebook->UserId());
        facebook->Logout();
    }
    facebook->Login(nullptr,
        { [start = Clock::RealTime()](const SocialResult& result) { OnLogin(result, Clock::RealTime() - start); } });
}

void FacebookAccountProc::OnLogin(const SocialResult& result, double seconds)
{
    FacebookManager* const facebook = FacebookManager::Instance();
    // Lateness is judged before the result: even a login that worked is undone when it took too
    // long, and no link is requested.
    if (seconds > GameScript::globalData->GetFloat("FACEBOOK_LOGIN_TIMEOUT")) {
        if (facebook->IsLogin())
            facebook->Logout();
        WhenBack::Tell(TextId::SignInTooLate);
        LogWriter::WriteErrorAll("[Facebook] Facebook login timeout. total secs: {}", PrintNumber(float(seconds)));
    } else if (result.Error) {
        WhenBack::Tell(TextId::SomethingWentWrong);
        LogWriter::WriteInfoAll("[Facebook] Facebook login failed");
    } else if (facebook->IsLogin()) {
        LogWriter::WriteInfoAll("[Facebook] Facebook login succeeded. UserId: {}", facebook->UserId());
        TapRequests::Send(
            Request::LinkFacebook { .FBUserID = facebook->UserId(), .FBAccessToken = facebook->AccessToken() },
            { .OutlivesLogin = true });
    }
}
