/*
 * Slides a set of betting controls in and out and holds back changes while it leaves. Init must
 * come first, as it finds the controls and the tweens. Show starts the tween trigger and waits
 * until OnPlayed clears _isPlaying; OnPlayed also runs the changes that WhenSettled has queued. If
 * the strip is called back while it is still leaving, Show runs them before it turns round.
 */
#include "table/controls/ActionStrip.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/TouchMute.h"
#include "engine/view/TweenTrigger.h"
#include "engine/view/Tweens.h"

void ActionStrip::Init(SceneObject& parent)
{
    _parent = &parent;
    for (const auto& [action, name] : {
             std::pair(GameAction::Fold, "fold"),
             { GameAction::Call, "call" },
             { GameAction::Check, "check" },
             { GameAction::Bet, "bet" },
             { GameAction::Raise, "raise" },
             { GameAction::Allin, "allin" },
         }) {
        if (SceneObject* const control = parent.Find(name))
            _controls[action] = control;
    }
    _callHint = { parent.FindPart<Label>("call/hint"), parent.FindPart<TweenScale>("call/hint") };
    _allinHint = { parent.FindPart<Label>("allin/hint"), parent.FindPart<TweenScale>("allin/hint") };
    _callHint.Pop->Rewind();
    _allinHint.Pop->Rewind();

    _play = &parent.AddComponent<TweenTrigger>();
    _play->Kind = TriggerKind::None;
    _play->OnFinished.Add(this, &ActionStrip::OnPlayed);
}

SceneObject* ActionStrip::Control(GameAction action) const
{
    const auto found = _controls.find(action);
    return found != _controls.end() ? found->second.Get() : nullptr;
}

// A control often comes where another one stood.
void ActionStrip::Enable(GameAction action, bool isEnable)
{
    SceneObject* const control = Control(action);
    // A control that is already as wanted isn't muted again, so repeated calls don't swallow taps.
    if (control && control->IsActive() != isEnable) {
        control->SetActive(isEnable);
        TouchMute::Briefly(*control);
    }
}

void ActionStrip::WhenSettled(std::function<void()> change)
{
    if (_isPlaying && !_isShown)
        _changes.push_back(std::move(change));
    else
        change();
}

void ActionStrip::Settle()
{
    // The queue is emptied before the changes run, so one that queues another doesn't disturb this
    // loop.
    for (const auto& change : std::exchange(_changes, {}))
        change();
}

Routine ActionStrip::Show(bool isActive)
{
    if (isActive)
        Settle();
    _parent->SetActive(true);
    _isShown = isActive;
    if (isActive) {
        TouchMute::Briefly(*_parent);
        OnShowing();
        _callHint.Pop->Rewind();
        _allinHint.Pop->Rewind();
    } else {
        _parent->GetOrAddComponent<TouchMute>().SetEnabled(true);
        _callHint.Pop->PlayReverse();
        _allinHint.Pop->PlayReverse();
    }
    // Set before Play, as OnPlayed clears it: in the other order, a tween that ended at once would
    // leave the loop below waiting forever.
    _isPlaying = true;
    _play->Play(isActive);
    while (_isPlaying)
        co_await NextFrame();
}

void ActionStrip::OnPlayed()
{
    _isPlaying = false;
    // _isPlaying is already false, so a change that calls WhenSettled itself is run at once.
    Settle();
    _callHint.Play();
    _allinHint.Play();
    if (!_isShown)
        OnHidden();
}

void ActionStrip::Hint::Play() const
{
    Pop->Rewind();
    Pop->PlayForward();
}

void ActionStrip::SetHint(GameAction action, const Hint& hint, const std::string& text)
{
    // The same amount again neither jumps nor mutes its control.
    if (hint.Text->Text() == text)
        return;
    hint.Text->SetText(text);
    hint.Play();
    TouchMute::Briefly(*Control(action));
}
