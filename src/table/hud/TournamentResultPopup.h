#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

class Label;

// Tells the player his place in a tournament, and his prize if he gets one. It stays while scenes change: he may have
// left the table already.
class TournamentResultPopup : public PopupOf<TournamentResultPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const TournamentResultPopupData& data) override;
    void OnOK();

private:
    void OnDestroyed() override;

    Data _data;
    Ref<Label> _prize;
};
