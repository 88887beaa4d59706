/*
 * Moves one light to the won row of the pay table, plays its alpha tween and colours the row's
 * payout label. A start ends the previous effect first, so one row at most is lit.
 */
#include "minigames/scoreBoardEffect.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"

static const Colour kRestColour = Colour::Hex(0xFFF5E4), kWinColour = Colour::Hex(0xFFD95A); // of the payout

void scoreBoardEffect::Init()
{
    _tween = Object().GetComponent<TweenAlpha>();
    _sprite = Object().GetComponent<Sprite>();
    _firstHeight = Object().LocalPosition().Y;
    EndBoardEffect();
}

void scoreBoardEffect::StartBoardEffect(uint32_t row)
{
    EndBoardEffect();
    if (row == 0)
        return;
    // Row 3 lies two sprite heights above the place kept from Init.
    Object().SetLocalPosition({ 0, _firstHeight + float(row - 1) * _sprite->Height() });
    _sprite->SetEnabled(true);
    _payout = Object().Parent()->Find<Label>("row" + std::to_string(row));
    if (_payout)
        _payout->SetColour(kWinColour);
    _tween->PlayForward();
}

void scoreBoardEffect::EndBoardEffect()
{
    _tween->Rewind();
    _tween->SetEnabled(false);
    _sprite->SetEnabled(false);
    if (_payout)
        _payout->SetColour(kRestColour);
    _payout = nullptr;
}
