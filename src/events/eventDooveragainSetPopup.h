#pragma once
#include "protocol/EventMessages.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/EventPopupData.h"

// The choice how long the player stays away. Should the server not take it, it comes again with the next login or menu.
class eventDooveragainSetPopup : public PopupOf<DoOverAgainPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const DoOverAgainPopupData&) override { }

    void OnSelectTypeA() { Choose(Request::DoOverAgainSetType::Types::OneHour); }
    void OnSelectTypeB() { Choose(Request::DoOverAgainSetType::Types::TwoHour); }

private:
    void Choose(Request::DoOverAgainSetType::Types type);
};
