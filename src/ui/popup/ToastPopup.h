#pragma once
#include <string>

#include "ui/popup/IPopup.h"

class Label;
class TweenAlpha;

// A short notice that neither darkens the screen nor catches touches beside it, and leaves by itself.
//
//   ui->OpenPopupCommon(PopupType::Toast, ToastPopup::CreateData("Bonus", text, 2));
class ToastPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);

    struct Data {
        std::string title; // may be empty
        std::string msg;
        float staySec; // from the opening to the start of the fade-out
        Callback callback; // when it is tapped; it stays open
    };
    static Data CreateData(std::string title, std::string msg, float staySec, Callback callback = {})
    {
        return { std::move(title), std::move(msg), staySec, std::move(callback) };
    }

    void OnInit() override;
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override { }
    Routine BeginOpen() override;
    Routine BeginClose() override;
    void Close() override;
    void OnTap();

private:
    Routine ProcClose();

    Data _data;
    Ref<Label> _title, _explainBelowTitle, _explain;
    Ref<TweenAlpha> _fade;
};
