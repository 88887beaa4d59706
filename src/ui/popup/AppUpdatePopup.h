/*
 * A pop-up with OK or with Yes and No, which remembers the reply until it closes and reports it
 * then.
 */
#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/AppUpdatePopupData.h"

class Label;

// Says that a newer app is needed.
class AppUpdatePopup : public PopupOf<AppUpdatePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const AppUpdatePopupData& data) override;
    void OnClose() override;
    void OnYes() { Reply(true); }
    void OnNo() { Reply(false); }

private:
    void Reply(bool isYes);

    Ref<Label> _message;
    Ref<SceneObject> _yes, _no, _ok;
    // _isSkipped marks an opening that was refused, for which OnClose sends nothing.
    bool _isSkipped = false, _isYes = false;
    Delegate<bool> OnEvent;
};
