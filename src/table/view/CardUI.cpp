/*
 * Draws one card and moves it between a resting and an open place: dealt in, turned open, closed,
 * folded away. Init sorts the object's tweens by group and has to run before the motions. A motion
 * stops what runs, aims and starts its tweens and then sets _state; the end handlers check that
 * state and ignore an end that doesn't belong to it. Which side is drawn follows from the rotation
 * alone. Highlights are a set of reasons that share one light, and the light goes out with the
 * last of them.
 */
#include "table/view/CardUI.h"

#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "ui/widget/TweenValue.h"
#include "ui/widget/UISpriteAnimation.h"

// The groups that part a card's tweens.
enum CardTweens { kDeal = 3, kOpen = 4, kClose = 5, kFocus = 7 };

static constexpr Vector3 kFoldedScale { 0.2f, 0.2f, 0.2f };

// Half a turn about its own up axis.
static Quaternion TurnedOver(Quaternion rotation)
{
    return Quaternion::LookRotation(-rotation.Forward(), rotation.Up());
}

void CardUI::Init(const CardTransform& resting, const CardTransform& opened)
{
    _cardSprite = Object().GetComponent<Sprite>();
    _focusObj = Object().Find("focus");
    if (_focusObj) {
        _focusObj->SetActive(false);
        _focusObj->GetComponent<UISpriteAnimation>()->SetEnabled(false);
    }
    _currentFocusingTypes.clear();
    _initTransform = resting;
    _openTransform = opened;
    Place(_initTransform);
    // Each tween is switched off and put into the field for its group and type; one of another
    // group stays off and unused.
    for (Tween* const tween : Object().GetComponents<Tween>())
        Sort(*tween);
    // Kept aside because Open writes a longer duration into the tween. With 0.3 here, an extra 0.2
    // gives 0.5 once, and the next Open without extra is back at 0.3.
    _openDuration = _openMoveEffect ? _openMoveEffect->Duration : 0;
    _state = State::None;
}

void CardUI::Sort(Tween& tween)
{
    tween.SetEnabled(false);
    // Takes the tween if its type is that of the field, so the order of the tweens on the object
    // doesn't matter.
    const auto take = [&](auto& place) {
        using T = std::remove_pointer_t<decltype(place.Get())>;
        if (T* const fits = dynamic_cast<T*>(&tween))
            place = fits;
    };
    switch (tween.Group) {
    case kDeal:
        take(_dealMoveEffect);
        take(_dealScaleEffect);
        take(_dealRotateEffect);
        // The move tween alone reports for its group, so that the end of a deal is not handled
        // again for scale and rotation.
        if (&tween == _dealMoveEffect.Get())
            tween.OnFinished.Set(this, &CardUI::OnDealt);
        break;
    case kOpen:
        take(_openMoveEffect);
        take(_openScaleEffect);
        take(_openRotateEffect);
        if (&tween == _openMoveEffect.Get())
            tween.OnFinished.Set(this, &CardUI::OnOpened);
        break;
    case kClose:
        take(_closeEffect);
        tween.OnFinished.Set(this, &CardUI::OnClosed);
        break;
    case kFocus:
        take(_focusMoveEffect);
        take(_focusColorEffect);
        break;
    }
}

// --- face and back

bool CardUI::IsFaceSeen() const { return Object().LocalRotation().Forward().Z <= 0; }

void CardUI::ShowSide(Sprite& sprite) const
{
    // Unturned, the forward axis has Z = 1 and the back is seen; after half a turn it is -1 and
    // the face is seen. In between the picture changes when the card stands edge-on. A face
    // without a valid card leaves the sprite as it was.
    if (!IsFaceSeen()) {
        sprite.SetFlip(Flip::Nothing);
        sprite.SetSprite("back");
    } else if (valid()) {
        sprite.SetFlip(Flip::Horizontally); // it is seen from behind
        sprite.SetSprite(_cardStr);
    }
}

void CardUI::ShowSide()
{
    if (_cardSprite)
        ShowSide(*_cardSprite);
    if (_cardSpriteForRangeGuide)
        ShowSide(*_cardSpriteForRangeGuide);
}

// The tweens turn the card without calling ShowSide, so the side is chosen again each frame.
void CardUI::OnFrame() { ShowSide(); }

void CardUI::SetCard(const std::string& card)
{
    _cardStr = card;
    ShowSide();
}

// --- places

CardUI::CardTransform CardUI::Here() const
{
    return { Object().LocalPosition(), Object().LocalScale(), Object().LocalRotation() };
}

void CardUI::Place(const CardTransform& transform)
{
    Object().SetLocalPosition(transform.p);
    Object().SetLocalRotation(transform.r);
    Object().SetLocalScale(transform.s);
    ShowSide();
}

CardUI::CardTransform CardUI::FromWorld(Vector3 position, Quaternion rotation, Vector3 scale) const
{
    const SceneObject& parent = *Object().Parent();
    // Position and rotation are converted for the parent, which must exist; the scale is taken as
    // a local one already.
    return { parent.ToLocal(position), scale, rotation * parent.Rotation().Inverse() };
}

void CardUI::UpdateInitTransform(const CardTransform& resting, const CardTransform& opened)
{
    StopAllAnimation();
    _initTransform = resting;
    _openTransform = opened;
    // Even a card that lay open goes back to the resting place.
    Place(_initTransform);
}

void CardUI::Show(Vector3 worldPos, Quaternion worldRot, Vector3 scale)
{
    StopAllAnimation();
    ResetWinningHandEffect();
    Place(FromWorld(worldPos, worldRot, scale));
    Object().SetActive(true);
}

void CardUI::ShowInitPos()
{
    StopAllAnimation();
    ResetWinningHandEffect();
    Place(_initTransform);
    Object().SetActive(true);
    SetState(State::Default);
}

void CardUI::Discard()
{
    // Being inactive is the whole mark of a discarded card; IsDiscarded asks for nothing else.
    StopAllAnimation();
    Object().SetActive(false);
}

bool CardUI::IsDiscarded() const { return !Object().IsActive(); }

// --- motion

void CardUI::StopAllAnimation()
{
    for (Tween* const tween : Object().GetComponents<Tween>())
        tween->SetEnabled(false);
}

void CardUI::Start(Tween* tween, float delay)
{
    // A card may lack some of the tweens; its other ones still run.
    if (!tween)
        return;
    tween->Rewind();
    tween->Delay = delay;
    tween->PlayForward();
}

void CardUI::SetState(State state)
{
    const bool isChanged = std::exchange(_state, state) != state;
    // The pulse is started again just on a real change to Default, that is when a deal or a turn
    // has ended, and not when Default is set twice.
    if (isChanged && state == State::Default && _currentFocusingTypes.contains(FocusType::RangeGuide))
        ReplayRangeGuideEffect();
}

void CardUI::Distribute(float startDelay, Vector3 worldStartPos, Quaternion worldStartRot, Vector3 startScale)
{
    StopAllAnimation();
    ResetWinningHandEffect();
    Place(FromWorld(worldStartPos, worldStartRot, startScale));
    // Read back after Place, since the tweens need the local values and the arguments were given
    // in world terms.
    const CardTransform from = Here();
    if (_dealMoveEffect) {
        _dealMoveEffect->From = from.p;
        _dealMoveEffect->To = _initTransform.p;
    }
    if (_dealRotateEffect) {
        _dealRotateEffect->From = from.r.ToEuler();
        _dealRotateEffect->To = _initTransform.r.ToEuler();
    }
    if (_dealScaleEffect) {
        _dealScaleEffect->From = from.s;
        _dealScaleEffect->To = _initTransform.s;
    }
    // The card is visible at its starting place while the delay runs.
    Object().SetActive(true);
    Start(_dealMoveEffect.Get(), startDelay);
    Start(_dealScaleEffect.Get(), startDelay);
    Start(_dealRotateEffect.Get(), startDelay);
    SetState(State::Distribution);
}

void CardUI::Open(float startDelay, bool isAnimation, float additionalDuration)
{
    StopAllAnimation();
    ResetWinningHandEffect();
    Object().SetActive(true);
    if (!isAnimation) {
        Place(_openTransform);
        SetState(State::Default);
        return;
    }
    // An animated turn begins at the resting place, wherever the card was before.
    Place(_initTransform);
    const float duration = _openDuration + additionalDuration;
    if (_openMoveEffect) {
        _openMoveEffect->From = _initTransform.p;
        _openMoveEffect->To = _openTransform.p;
        _openMoveEffect->Duration = duration;
    }
    if (_openRotateEffect) {
        _openRotateEffect->From = _initTransform.r.ToEuler();
        _openRotateEffect->To = _openTransform.r.ToEuler();
        _openRotateEffect->Duration = duration;
    }
    if (_openScaleEffect) {
        _openScaleEffect->From = _initTransform.s;
        _openScaleEffect->To = _openTransform.s;
        _openScaleEffect->Duration = duration;
    }
    Start(_openMoveEffect.Get(), startDelay);
    Start(_openScaleEffect.Get(), startDelay);
    Start(_openRotateEffect.Get(), startDelay);
    SetState(State::Open);
}

bool CardUI::IsTurningOpen() const { return _openMoveEffect && _openMoveEffect->IsEnabled(); }

void CardUI::Close(float startDelay, bool isAnimation)
{
    // No OnClosedCard here: whoever waits for that event gets none from a discarded card.
    if (IsDiscarded())
        return;
    StopAllAnimation();
    // The back is up already, so there is nothing to turn and the event comes at once.
    if (!IsFaceSeen()) {
        OnClosedCard(this);
        return;
    }
    if (isAnimation) {
        // An animated close needs a tween in the kClose group, as it is used here without a check.
        // It turns from the present rotation to the back of the open pose.
        _closeEffect->From = Object().LocalRotation().ToEuler();
        _closeEffect->To = TurnedOver(_openTransform.r).ToEuler();
        Start(_closeEffect.Get(), startDelay);
        SetState(State::Close);
        return;
    }
    Object().SetLocalRotation(TurnedOver(Object().LocalRotation()));
    ShowSide();
    OnClosedCard(this);
    SetState(State::Default);
}

// Plays the deal's move and scale tweens the other way, from the resting place to spawnPos, which
// unlike the start of Distribute is a local position. The rotation tween is not started.
void CardUI::Fold(Vector3 spawnPos)
{
    StopAllAnimation();
    Place(_initTransform);
    Object().SetActive(true);
    if (_dealMoveEffect) {
        _dealMoveEffect->From = _initTransform.p;
        _dealMoveEffect->To = spawnPos;
    }
    if (_dealScaleEffect) {
        _dealScaleEffect->From = _initTransform.s;
        _dealScaleEffect->To = kFoldedScale;
    }
    Start(_dealMoveEffect.Get(), 0);
    Start(_dealScaleEffect.Get(), 0);
    // This state makes OnDealt discard the card at the end of the same tween that otherwise ends a
    // deal.
    SetState(State::Fold);
}

void CardUI::OnDealt()
{
    // Noted first, because SetState below overwrites the state that tells a fold from a deal.
    const bool isFolded = _state == State::Fold;
    if (isFolded || _state == State::Distribution)
        SetState(State::Default);
    if (isFolded)
        Discard();
}

void CardUI::OnOpened()
{
    if (_state == State::Open)
        SetState(State::Default);
}

void CardUI::OnClosed()
{
    // Every tween of the group reports here; after the first one the state is Default, so
    // OnClosedCard is called once for each close.
    if (_state != State::Close)
        return;
    SetState(State::Default);
    OnClosedCard(this);
}

// --- highlights

void CardUI::SetWinningHand(bool winning)
{
    if (IsDiscarded() || _state == State::Fold || _state == State::Close)
        return; // or on its way out
    // Without this, the stop below would leave the card half turned. Open also sets the state to
    // Default and clears an earlier win.
    if (_state == State::Open)
        Open(0, false, 0); // the result came while it turned
    StopAllAnimation();
    Focus(FocusType::Win, winning);
    if (_focusMoveEffect)
        _focusMoveEffect->Play(winning);
    if (_focusColorEffect)
        _focusColorEffect->Play(winning);
}

void CardUI::ResetWinningHandEffect()
{
    // The two effects rest at different ends: the move at its start, the colour at its end.
    if (_focusMoveEffect) {
        _focusMoveEffect->Rewind();
        _focusMoveEffect->SetEnabled(false);
    }
    if (_focusColorEffect) {
        _focusColorEffect->SetToEnd();
        _focusColorEffect->SetEnabled(false);
    }
    Focus(FocusType::Win, false);
}

void CardUI::Focus(FocusType focusType, bool focus)
{
    // A card without a focus part ignores all highlights, the range guide's copy included.
    if (!_focusObj)
        return;
    if (focus)
        _currentFocusingTypes.insert(focusType);
    else
        _currentFocusingTypes.erase(focusType);
    // One reason can go while another holds the light: with Win and HandMade set, taking Win away
    // leaves the object active.
    _focusObj->SetActive(!_currentFocusingTypes.empty());
    if (focusType == FocusType::RangeGuide)
        FocusEffectForRangeGuide(focus);

    UISpriteAnimation& light = *_focusObj->GetComponent<UISpriteAnimation>();
    // HandMade alone gives a still picture; together with another reason the light is animated. An
    // empty set counts as animated too, but the object is inactive then.
    const bool isStill = _currentFocusingTypes == std::set { FocusType::HandMade };
    light.SetEnabled(!isStill);
    if (isStill) {
        // Set again because the animation may have stopped at another picture.
        _focusObj->GetComponent<Sprite>()->SetSprite("card_focus");
    } else {
        light.ResetToBeginning();
        light.Play();
    }
}

void CardUI::FocusEffectForRangeGuide(bool focus)
{
    if (!focus) {
        if (_cardSpriteForRangeGuide)
            _cardSpriteForRangeGuide->Object().SetActive(false);
        return;
    }
    // The copy is made at the first use and kept; later it is just hidden and shown. It lies one
    // step above the card, grows to 1.4 times and fades out.
    if (!_cardSpriteForRangeGuide) {
        SceneObject& copy = SceneObject::Create("rangeGuide", &Object());
        Sprite& sprite = copy.AddComponent<Sprite>();
        sprite.SetSize(_cardSprite->Width(), _cardSprite->Height());
        sprite.SetDepth(_cardSprite->Depth() + 1);
        _cardSpriteForRangeGuide = &sprite;
        TweenScale& growth = copy.AddComponent<TweenScale>();
        growth.To = { 1.4f, 1.4f, 1.4f };
        growth.Duration = 0.7f;
        TweenAlpha& fading = copy.AddComponent<TweenAlpha>();
        fading.To = 0;
        fading.Duration = 0.5f;
        TweenValue& pause = copy.AddComponent<TweenValue>();
        pause.From = 0;
        // The fading takes 0.5 and the growth 0.7, so this longest tween sets the pace: its end
        // starts all three again, and the pulse repeats every 3.
        pause.Duration = 3;
        pause.OnFinished.Add(this, &CardUI::ReplayRangeGuideEffect);
    }
    _cardSpriteForRangeGuide->Object().SetActive(true);
    // The atlas and the side are refreshed at each use, as the card may have changed since the
    // copy was made.
    _cardSpriteForRangeGuide->SetAtlas(_cardSprite->AtlasFile());
    ShowSide(*_cardSpriteForRangeGuide);
    ReplayRangeGuideEffect();
}

void CardUI::ReplayRangeGuideEffect()
{
    if (!_cardSpriteForRangeGuide)
        return;
    // The pause is among these tweens, and that keeps the loop going.
    for (Tween* const tween : _cardSpriteForRangeGuide->Object().GetComponents<Tween>())
        Start(tween, 0);
}
