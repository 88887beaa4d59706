#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/FriendPopupData.h"

class Label;
class TweenAlpha;

// Tells that a player has become a friend, and leaves by itself. Then comes the next one.
class friendAddCoinfirmPopup : public PopupOf<FriendAddConfirmPopupData> {
public:
    static void Describe(ComponentInfo& info) { IPopup::Describe(info); }

    void OnInit() override;
    void OnOpen(const FriendAddConfirmPopupData& data) override;
    void OnClose() override;
    Routine BeginOpen() override;
    Routine BeginClose() override { co_return; }

private:
    Ref<Label> _name;
    Ref<TweenAlpha> _tweenAlpha;
};

// The same for one who is no longer a friend.
class friendDeleteConfirmPopup : public friendAddCoinfirmPopup {
public:
    using friendAddCoinfirmPopup::OnOpen;
    void OnOpen(const AnyValue& data, const AnyValue&) override
    {
        OnOpen(RecordIn<FriendDeleteConfirmPopupData>(data));
    }
};
