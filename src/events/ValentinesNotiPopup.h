#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/EventPopupData.h"

class TweenPosition;

// Slides in from the upper edge for a moment and tells what another player has won. Longer texts scroll.
class ValentinesNotiPopup : public PopupOf<ValentinesNotiPopupData> {
public:
    static void Describe(ComponentInfo& info);
    static Data CreateData(
        std::string userName, uint32_t itemIndex, uint64_t itemCount, float staySec, Callback callback = {})
    {
        return { std::move(userName), itemIndex, itemCount, staySec, std::move(callback) };
    }

    void OnInit() override;
    void OnOpen(const ValentinesNotiPopupData& data) override;
    Routine BeginOpen() override;
    Routine BeginClose() override;
    void Close() override;
    void OnTap();

private:
    void Place();
    void MoveBelowOthers();
    // Makes room for the text. How long it scrolls, when there isn't enough.
    float Scroll();
    Routine CloseLater(float seconds);

    Callback _callback;
    Ref<TweenPosition> _slide, _scroll;
};
