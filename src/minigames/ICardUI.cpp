/*
 * Moves, scales, turns and fades a card over time and runs it through its opening and closing
 * clips. Callers start a change or reserve a state, and OnFrame carries both on, reading the
 * object's timer for the changes and the clip player's progress for the states. At most one change
 * of each kind runs at a time. The picture follows from the sprite's rotation, not from the state.
 */
#include "minigames/ICardUI.h"

#include "engine/core/SceneObject.h"
#include "engine/view/ClipPlayer.h"
#include "engine/view/Sprite.h"

namespace {
// What a state plays, and where that leads.
struct State {
    const char* Clip;
    CardState Next;
};
// Indexed by the value of CardState, so the rows must keep the order of that enum. A state that
// names itself as the next one is a resting state.
constexpr State kStates[] = {
    { "", CardState::None },
    { "openCard", CardState::Opened },
    { "openedCard", CardState::Opened },
    { "closeCard", CardState::Closed },
    { "closedCard", CardState::Closed },
};
} // namespace

void ICardUI::OnCreated()
{
    Component::OnCreated();
    _cardSpr = Object().GetComponentBelow<Sprite>(true);
    _animator = Object().GetComponentBelow<ClipPlayer>(true);
    ProcCardFace();
}

void ICardUI::OnStarted()
{
    Component::OnStarted();
    _objectTimer.Start();
}

// The face comes last, since it depends on the rotation that the steps before it may have altered
// in this frame.
void ICardUI::OnFrame()
{
    ProcAnimation();
    ProcState();
    ProcAppend();
    ProcCardFace();
}

void ICardUI::SetCardStr(std::string card)
{
    if (card == _cardStr)
        return;
    _cardStr = std::move(card);
    // Before OnCreated there is no sprite yet; the text is kept and shown from there.
    if (_cardSpr)
        ProcCardFace();
}

void ICardUI::Begin(Kind kind, float seconds, std::function<void(float)> apply)
{
    // Puts the object at its start at once, not with the next frame. A running change of the same
    // kind is replaced.
    apply(0);
    _changes[kind] = { std::move(apply), _objectTimer.GetElapsedTime(), seconds };
}

void ICardUI::MoveTarget(Vector3 start, Vector3 target, float seconds)
{
    if (start != target)
        Begin(Move, seconds, [=, this](float share) { Object().SetPosition(Lerp(start, target, share)); });
}

void ICardUI::ScaleTarget(Vector3 start, Vector3 target, float seconds)
{
    if (start != target)
        Begin(Scale, seconds, [=, this](float share) { Object().SetLocalScale(Lerp(start, target, share)); });
}

void ICardUI::RotateAxisTarget(Quaternion start, Vector3 axis, float degrees, float seconds)
{
    if (degrees != 0)
        Begin(Turn, seconds,
            [=, this](float share) { Object().SetRotation(Quaternion::AngleAxis(-degrees * share, axis) * start); });
}

void ICardUI::AlphaTarget(float start, float target, float seconds)
{
    Begin(Fade, seconds, [=, this](float share) { _cardSpr->SetAlpha(Lerp(start, target, share)); });
}

void ICardUI::ProcAnimation()
{
    const float now = _objectTimer.GetElapsedTime();
    for (Change& change : _changes) {
        if (!change.Apply)
            continue;
        const float elapsed = now - change.Start;
        const bool isOver = elapsed >= change.Duration;
        // A finished change gets exactly 1, so it lands on its target however late the frame is,
        // and a duration of 0 is never divided by. After 0.05 of 0.2 seconds the share is 0.25.
        change.Apply(isOver ? 1 : elapsed / change.Duration);
        if (isOver)
            change.Apply = nullptr;
    }
}

void ICardUI::ProcState()
{
    const auto isAt = [this](const char* clip) { return _animator->Current() == clip; };
    if (_reservedState != _state) {
        _state = _reservedState;
        if (_state != CardState::None)
            _animator->PlayState(kStates[int(_state)].Clip);
    }
    const State& state = kStates[int(_state)];
    // The clip's name is compared too, so that the progress of another clip doesn't count. The
    // reserved state equals the current one here, so no waiting request is overwritten; Open
    // becomes Opened in the next frame.
    if (state.Next != _state && isAt(state.Clip) && _animator->CurrentShare() >= 1)
        _reservedState = state.Next;
}

void ICardUI::ProcCardFace()
{
    const bool isOpen = _cardSpr->Object().Rotation().Forward().Z < 0;
    _cardSpr->SetFlip(isOpen ? Flip::Horizontally : Flip::Nothing);
    _cardSpr->SetSprite(!isOpen ? "back" : _cardStr.empty() ? "none" : _cardStr);
}
