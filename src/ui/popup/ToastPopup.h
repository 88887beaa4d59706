#pragma once
#include <string>

#include "ui/popup/PopupOf.h"
#include "ui/popup/data/ToastPopupData.h"

class Label;
class TweenAlpha;

// A short notice that neither darkens the screen nor catches touches beside it, and leaves by itself.
//
//   ui->OpenPopupCommon(ToastPopupData { "Bonus", text });
class ToastPopup : public PopupOf<ToastPopupData> {
public:
    static void Describe(ComponentInfo& info);

    static Data CreateData(std::string title, std::string msg, float staySec, Callback callback = {})
    {
        return { std::move(title), std::move(msg), staySec, std::move(callback) };
    }

    void OnInit() override;
    void OnOpen(const ToastPopupData& data) override;
    Routine BeginOpen() override;
    Routine BeginClose() override;
    void Close() override;
    void OnTap();

private:
    void Place();
    Routine ProcClose();

    Data _data;
    Ref<Label> _title, _explainBelowTitle, _explain;
    Ref<TweenAlpha> _fade;
    float _top = 0; // of the screen, as the object file says
};
