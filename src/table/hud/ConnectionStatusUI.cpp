/*
 * Compares the time since the last server echo with a configured limit in each frame and picks the
 * Wi-Fi icon, the mobile icon or none. Show hands the choice to BlinkEffect, which does the
 * blinking.
 */
#include "table/hud/ConnectionStatusUI.h"

#include "base/scene/ApplicationManager.h"
#include "client/GameEchoManager.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/SceneObject.h"
#include "table/hud/BlinkEffect.h"

void ConnectionStatusUI::OnCreated()
{
    _blindEffect = Object().GetComponent<BlinkEffect>();
    _mobileObj = FindPart("mobile");
    _wifiObj = FindPart("wifi");
    Show(nullptr);
}

void ConnectionStatusUI::OnFrame()
{
    const float limit = float(GameScript::globalData->GetInt("LOW_CONNECTION_INTERVAL"));
    if (GameEchoManager::Instance()->elapsedSecFromLastEcho() <= limit)
        Show(nullptr);
    else if (ApplicationManager::Instance()->currConnectionType == ConnectionType::Wifi)
        Show(_wifiObj.Get());
    else
        Show(_mobileObj.Get());
}

void ConnectionStatusUI::Show(SceneObject* icon)
{
    // Hiding the current icon again in each frame would undo its blinking. Null isn't cut short,
    // because the first call must hide both icons while the target is still null.
    if (icon && icon == _blindEffect->target())
        return;
    _blindEffect->SetTarget(icon);
    // BlinkEffect leaves its former target as it was, perhaps visible, so both are hidden here. A
    // new icon appears after one interval.
    _mobileObj->SetActive(false);
    _wifiObj->SetActive(false);
}
