/*
 * Shows a short text that fades in, stays for the record's time and closes itself through the
 * manager. OnInit finds the parts once; each OnOpen fills them, places the toast and starts the
 * timer, after which the manager runs BeginOpen. A tap only calls the record's callback.
 */
#include "ui/popup/ToastPopup.h"

#include "base/scene/SceneManager.h"
#include "base/time/TimerOld.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/ScreenManager.h"
#include "ui/widget/UIRectLayout.h"

// In the main menu; on a tablet the events' plates stand there side by side.
static constexpr float kBelowBankroll = 80, kBelowPlates = 246, kBesideTiles = 186;

void ToastPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTap", &ToastPopup::OnTap);
}

void ToastPopup::OnInit()
{
    _title = FindPart<Label>("title");
    _explainBelowTitle = FindPart<Label>("title/explain");
    _explain = FindPart<Label>("explain");
    _fade = Object().GetComponent<TweenAlpha>();
    _fade->SetEnabled(false);
    // Kept because Place overwrites this value; each opening then reckons from the original and
    // not from the last result.
    _top = Object().GetComponent<UIRectLayout>()->GetData().at(0).space;
    // Calls that close many pop-ups pass over it unless they include those not closable; its own
    // Close still works.
    SetClosable(false);
}

// In the middle, at the top. There the main menu has the player's chips, which he will want to see now: then it hangs
// below them, beside the tiles.
void ToastPopup::Place()
{
    // The count of 1 is the toast itself, already listed as open. With another pop-up on the
    // target it stays in the middle.
    const bool isOverMenu = SceneManager::Instance()->CurrScene() == SceneType::MainMenu
        && PopupManager::Instance()->GetOpenedCountTarget(popupTarget, PopupType::None, false) == 1;
    const float lower = !isOverMenu ? 0 : ScreenManager::Instance()->IsTablet() ? kBelowPlates : kBelowBankroll;
    // With a _top of 0 this gives -80 on a phone's menu, -246 on a tablet's and 0 elsewhere.
    Object().GetComponent<UIRectLayout>()->UpdateData(0, _top - lower);
    Object().SetLocalPosition({ isOverMenu ? -kBesideTiles : 0, Object().LocalPosition().Y });
}

void ToastPopup::OnOpen(const ToastPopupData& data)
{
    _data = data;
    const bool hasTitle = !_data.title.empty();
    _title->SetText(_data.title);
    (hasTitle ? _explainBelowTitle : _explain)->SetText(_data.msg);
    // Both texts are switched each time, as a reused toast may have had a title before and none
    // now.
    _title->Object().SetActive(hasTitle);
    _explain->Object().SetActive(!hasTitle);
    Place();
    StartRoutine(ProcClose());
}

Routine ToastPopup::ProcClose()
{
    co_await TimerOld::WaitForFinish({}, TimeFuncType::EngineTime, _data.staySec);
    Close();
}

Routine ToastPopup::BeginOpen()
{
    // Not waited for: the background goes while the toast fades in.
    StartRoutine(popupBackground->BeginClose());
    _fade->Rewind();
    _fade->PlayForward();
    co_return;
}

// The manager waits for this fade before it hides the toast.
Routine ToastPopup::BeginClose() { return _fade->PlayToEnd(false); }

void ToastPopup::Close() { PopupManager::Instance()->ClosePopup(this); }

void ToastPopup::OnTap()
{
    if (!_data.callback)
        return;
    _data.callback();
    UIManager::Instance()->PlayClickSFX();
}
