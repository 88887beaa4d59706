#include "ui/popup/ToastPopup.h"

#include <memory>

#include "base/time/TimerOld.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"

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
    SetClosable(false);
}

void ToastPopup::OnOpen(const ToastPopupData& data)
{
    _data = data;
    const bool hasTitle = !_data.title.empty();
    _title->SetText(_data.title);
    (hasTitle ? _explainBelowTitle : _explain)->SetText(_data.msg);
    _title->Object().SetActive(hasTitle);
    _explain->Object().SetActive(!hasTitle);
    StartRoutine(ProcClose());
}

Routine ToastPopup::ProcClose()
{
    co_await TimerOld::WaitForFinish({}, TimeFuncType::EngineTime, _data.staySec);
    Close();
}

Routine ToastPopup::BeginOpen()
{
    StartRoutine(popupBackground->BeginClose());
    _fade->Rewind();
    _fade->PlayForward();
    co_return;
}

Routine ToastPopup::BeginClose()
{
    const auto isFinished = std::make_shared<bool>(false);
    _fade->OnFinished.Set(Callback([isFinished] { *isFinished = true; }));
    _fade->PlayReverse();
    co_await TimerOld::WaitForFinish([isFinished] { return *isFinished; }, TimeFuncType::RealTime, TimerOld::Infinity);
}

void ToastPopup::Close() { PopupManager::Instance()->ClosePopup(this); }

void ToastPopup::OnTap()
{
    if (!_data.callback)
        return;
    _data.callback();
    UIManager::Instance()->PlayClickSFX();
}
