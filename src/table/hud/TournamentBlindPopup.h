#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

class Label;
class TweenAlpha;

// Tells at a tournament's table that the blinds have risen. It darkens nothing and leaves by itself.
class TournamentBlindPopup : public PopupOf<TournamentBlindPopupData> {
public:
    void OnInit() override;
    void OnOpen(const TournamentBlindPopupData& data) override;
    Routine BeginOpen() override;
    Routine BeginClose() override { co_return; }
    void Close() override;

private:
    Ref<Label> _blinds;
    Ref<TweenAlpha> _tweenAlpha; // how long it is there
};
