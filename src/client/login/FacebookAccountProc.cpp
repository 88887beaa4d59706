#include "client/login/FacebookAccountProc.h"

#include "client/GameClient.h"
#include "client/facebook/FacebookManager.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/UserData.h"
#include "data/texts/TextId.h"
#include "data/user/LastLoginData.h"
#include "engine/basics/Numbers.h"
#include "protocol/LoginMessages.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgOkPopupData.h"

bool FacebookAccountProc::CheckValid() { return FacebookManager::Instance()->IsLogin(); }

void FacebookAccountProc::ExpireSession()
{
    UserData::lastLogin->DeleteData("Facebook");
    if (FacebookManager::Instance()->IsLogin())
        FacebookManager::Instance()->Logout();
}

// The player is always asked who he is.
void FacebookAccountProc::LinkAccountFromGuest()
{
    FacebookManager* const facebook = FacebookManager::Instance();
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
    if (seconds > GameScript::globalData->GetFloat("FACEBOOK_LOGIN_TIMEOUT")) {
        if (facebook->IsLogin())
            facebook->Logout();
        UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { Text(TextId::SignInTooLate) });
        LogWriter::WriteErrorAll("[Facebook] Facebook login timeout. total secs: {}", PrintNumber(float(seconds)));
    } else if (result.Error && !result.Error->empty()) {
        LogWriter::WriteInfoAll("[Facebook] Facebook login failed");
    } else if (facebook->IsLogin()) {
        LogWriter::WriteInfoAll("[Facebook] Facebook login succeeded. UserId: {}", facebook->UserId());
        GameClient::Instance()->SendPacket(
            Request::LinkFacebook { .FBUserID = facebook->UserId(), .FBAccessToken = facebook->AccessToken() });
    }
}
