/*
 * Collects texts for the player and opens them as messages when he can read them. They lie in a
 * set, so a text told twice is read once, and they come in the order of their ids, not of their
 * events.
 */
#include "client/WhenBack.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"

template class SingletonComponent<WhenBack>;

void WhenBack::OnCreated()
{
    SingletonComponent::OnCreated();
    // What is still untold concerns the previous player.
    MyUserData::Instance()->onChangePlayer.Add(this, [this] { _untold.clear(); });
}

void WhenBack::OnFrame()
{
    if (_untold.empty() || !GameClient::Instance()->gameLogin()->IsLoggedIn() || SceneManager::Instance()->IsChanging())
        return;
    UIManager* const ui = UIManager::Instance();
    if (!ui->IsOpenedPopupCommon(PopupType::MsgOk, true)) // one message would close another
        ui->OpenPopupCommon(MsgOkPopupData { Text(_untold.extract(_untold.begin()).value()) });
}
