/*
 * Fills its inputs for the login and game servers from the saved options each time it opens. The
 * button's handler, bound by name in Describe, closes the popup.
 */
#include "client/developer/DebugLoginPopup.h"

#include "data/Option.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/TextField.h"
#include "ui/UIManager.h"

void DebugLoginPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnDebugLogin", &DebugLoginPopup::OnDebugLogin);
}

void DebugLoginPopup::OnOpen(const DebugLoginPopupData&)
{
    static constexpr std::pair<const char*, const char*> kInputs[] = {
        { "debug_login_ip", "loginIpInput" },
        { "debug_login_port", "loginPortInput" },
        { "debug_game_ip", "gameIpInput" },
        { "debug_game_port", "gamePortInput" },
    };
    for (const auto& [option, input] : kInputs) {
        const auto value = Option::GetValue(option);
        // An option that was never saved leaves its input as it is, and an input missing from the
        // layout is passed over.
        if (const auto field = FindPart<TextField>(input); value && field)
            field->SetValue(*value);
    }
}

void DebugLoginPopup::OnDebugLogin()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
