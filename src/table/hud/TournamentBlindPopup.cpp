/*
 * Shows the new blinds for as long as an alpha tween runs, then closes itself. OnInit ties the
 * tween's end to Close, and OnOpen restarts the tween.
 */
#include "table/hud/TournamentBlindPopup.h"

#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"

void TournamentBlindPopup::OnInit()
{
    _blinds = FindPart<Label>("innerBackground/blinds");
    _tweenAlpha = Object().GetComponent<TweenAlpha>();
    _tweenAlpha->OnFinished.Add({ this, &TournamentBlindPopup::Close });
    SetClosable(false);
}

void TournamentBlindPopup::OnOpen(const TournamentBlindPopupData& data)
{
    // Only the small blind arrives; the big one is twice that.
    _blinds->SetText("$" + data.SmallBlind.ToShortString() + " / $" + (data.SmallBlind * 2).ToShortString());
    // Else a second opening would begin at the tween's end.
    _tweenAlpha->Rewind();
    _tweenAlpha->PlayForward();
}

Routine TournamentBlindPopup::BeginOpen()
{
    // Not awaited, so the background goes while the opening effect plays.
    StartRoutine(popupBackground->BeginClose());
    co_await PlayDefaultOpeningPopupEffect();
}

void TournamentBlindPopup::Close() { PopupManager::Instance()->ClosePopup(this); }
