#pragma once
#include <string>

#include "ui/popup/MsgYesNoPopup.h"

// Says that a newer app is needed. Opened with Data and an Answer, which gets true for OK and Yes.
class AppUpdatePopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);
    using Answer = MsgYesNoPopup::Answer;

    enum class Type { OkOnly, YesNo };
    struct Data {
        Type type;
        std::string msg;
        bool managed; // not too many a run, nor too soon after each other; one too many closes at once, without answer
    };

    void OnInit() override;
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override;
    void OnYes() { Reply(true); }
    void OnNo() { Reply(false); }

private:
    void Reply(bool isYes);

    Ref<Label> _message;
    Ref<SceneObject> _yes, _no, _ok;
    bool _isSkipped = false, _isYes = false;
    Answer OnEvent;
};
