#pragma once
#include "protocol/EventMessages.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/EventPopupData.h"

// The choice how long the player stays away. It waits for the server's yes.
class eventDooveragainSetPopup : public PopupOf<DoOverAgainPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const DoOverAgainPopupData&) override { _chosen = {}; }
    void OnClose() override { }

    void OnSelectTypeA() { Choose(Request::DoOverAgainSetType::Types::OneHour); }
    void OnSelectTypeB() { Choose(Request::DoOverAgainSetType::Types::TwoHour); }
    // The server's answer: it closes, and tells when the reward comes.
    void OnAnswer(bool isAccepted);

private:
    void Choose(Request::DoOverAgainSetType::Types type);
    Request::DoOverAgainSetType::Types _chosen {};
};
