/*
 * Asks the server for the posts that earn chips, at login and whenever RequestBonusList is called,
 * and limits how often by a time kept for each player. OnLogin also queues the invitation for
 * players without a social login. Initialize has to run before the login for OnLogin to be called.
 */
#include "social/facebook/SocialPlayerBonusRequester.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/facebook/FacebookManager.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/time/WallClock.h"
#include "protocol/FriendMessages.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/PlainPopupData.h"

void SocialPlayerBonusRequester::Initialize()
{
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &SocialPlayerBonusRequester::OnLogin);
}

void SocialPlayerBonusRequester::OnLogin()
{
    RequestBonusList(MyUserData::Instance()->playerUid());
    UIManager* const ui = UIManager::Instance();
    const PopupType invitation = PopupType::NonSocialPlayerBonus;
    // Looks at both the queue and the open popups, so repeated logins don't pile up invitations.
    if (!FacebookManager::Instance()->IsLogin() && !ui->eventPopupQueue()->IsInQueue(invitation)
        && !ui->IsOpenedPopupCommon(invitation, true))
        ui->eventPopupQueue()->Reserve(NonSocialPlayerBonusPopupData());
}

void SocialPlayerBonusRequester::RequestBonusList(uint64_t playerUid, bool forceRequest)
{
    // Returns before the time is stored, so an attempt outside the main menu doesn't start the
    // waiting time.
    if (!FacebookManager::Instance()->IsLogin() || SceneManager::Instance()->CurrScene() != SceneType::MainMenu)
        return;
    const LocalDateTime now = WallClock::Now();
    const auto last = _lastRequestTime.find(playerUid);
    // If the interval were 600, a call after 590 seconds would be dropped and one after 600 would
    // pass.
    if (!forceRequest && last != _lastRequestTime.end()
        && now - last->second < GameScript::globalData->GetFloat("SPB_CHECK_OPEN_INTERVAL_SEC"))
        return;
    // A forced request is noted too and restarts the interval.
    _lastRequestTime[playerUid] = now;
    GameClient::Instance()->SendPacket(Request::GetFacebookPagePostInfo());
}
