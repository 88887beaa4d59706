/*
 * Holds the player's number of chocolates as the server last told it, and passes it on to the
 * widget. Opening a box takes a round trip: ClickGiftBoxOpen starts the animation in the pop-ups
 * in view, their end of it calls SendGiftBoxOpen, and the server's answer brings the prize and the
 * new count. Nothing is subtracted here in the meantime.
 */
#include "events/EventValentinesDay.h"

#include <algorithm>

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/login/GameLogin.h"
#include "events/EventValentinesDayUI.h"
#include "events/ValentinesDayPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/EventPopupData.h"

static EventValentinesDayUI& Widget() { return *UIManager::Instance()->eventValentinesDayUI.Get(); }

// Larger counts stop at INT32_MAX; a bare cast could turn them negative and lock the box.
static int32_t Count(uint64_t chocolates) { return int32_t(std::min<uint64_t>(chocolates, INT32_MAX)); }

void EventValentinesDay::OnTurnOn(EventCode)
{
    whileOn.Add(GameClient::Instance()->gameLogin()->onLogin, this, &EventValentinesDay::GetEventValentinesDayInfo);
    whileOn.Add(SceneManager::Instance()->onBeginScene, this, &EventValentinesDay::OnBeginScene);
    // The character changes at once, but the widget stays hidden until the server's count arrives
    // in SetEvetnValentinesDayInfo.
    SetMainmenuCharacter(true);
    GetEventValentinesDayInfo();
}

void EventValentinesDay::OnTurnOff(EventCode)
{
    // With 0 GetIsEnable is false, so a late click can't send a request to open a box.
    _chocolateCount = 0;
    Widget().SetActiveObj(false);
    SetMainmenuCharacter(false);
    UIManager::Instance()->CloseAllPopups(PopupType::ValentinesDay, true, true);
}

void EventValentinesDay::GetEventValentinesDayInfo()
{
    GameClient::Instance()->SendPacket(Request::EventValentinesDayInfo {});
}

void EventValentinesDay::OnBeginScene(SceneType newScene, SceneType)
{
    SetMainmenuCharacter(true);
    Widget().SetUiPosition(newScene);
}

void EventValentinesDay::SetMainmenuCharacter(bool isEvent)
{
    SceneObject* const usual = App::Get().FindObject("/mainmenu/UI Root/character");
    SceneObject* const dressed = App::Get().FindObject("/mainmenu/UI Root/eventCharacter");
    // Outside the main menu nothing happens, which is why OnBeginScene can call this for every
    // scene.
    if (SceneManager::Instance()->CurrScene() != SceneType::MainMenu || !usual || !dressed)
        return;
    usual->SetActive(!isEvent);
    dressed->SetActive(isEvent);
}

// --- chocolates

void EventValentinesDay::SetEvetnValentinesDayInfo(uint64_t remaining)
{
    _chocolateCount = Count(remaining);
    Widget().SetActiveObj(true);
    Widget().SetChocolateCount(_chocolateCount);
}

void EventValentinesDay::SetEventValentinesDayAdd(const Notify::EventValentinesDayAdd& message)
{
    _chocolateCount = Count(message.CurRemainCount);
    // While the widget is hidden the sum is just stored.
    if (Widget().IsActiveAndEnabled())
        Widget().AddChocolates(int32_t(message.AddCount), _chocolateCount);
}

// --- boxes

void EventValentinesDay::ClickGiftBoxOpen()
{
    // Too few chocolates by this count: the server is asked for the current one instead of
    // starting the animation.
    if (!GetIsEnable())
        return GetEventValentinesDayInfo();
    for (ValentinesDayPopup* const popup : OpenPopups<ValentinesDayPopup>()) {
        if (popup->IsInView())
            popup->GiftBoxOpenStart();
    }
}

void EventValentinesDay::SendGiftBoxOpen()
{
    // Checked again, as the count may have changed during the animation. MayRepeat needs
    // chocolates for two boxes: true with 20, false with 19.
    if (!GetIsEnable())
        GetEventValentinesDayInfo();
    else
        TapRequests::Send(Request::EventValentinesDayUse {}, { .MayRepeat = _chocolateCount >= 2 * kBox });
}

void EventValentinesDay::SetEventValentinesDayUse(const Response::EventValentinesDayUse& message)
{
    UIManager::Instance()->OpenPopupCurrentTable(ValentinesResultPopupData { message.ItemIndex, message.ItemCount });
    _chocolateCount = Count(message.CurRemainCount);
    Widget().SetChocolateCount(_chocolateCount);
}
