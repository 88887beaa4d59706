#pragma once
#include "engine/core/Component.h"

class Label;
class Sprite;
class TweenAlpha;

// The light on the row of the pay table that was won. Beside it lie the labels "row1", the lowest, to "row9".
class scoreBoardEffect : public Component {
public:
    void Init();
    void StartBoardEffect(uint32_t row); // from 1, which lies lowest; 0 shows none
    void EndBoardEffect();

private:
    Ref<TweenAlpha> _tween;
    Ref<Sprite> _sprite;
    Ref<Label> _payout; // of the row that is lit
    float _firstHeight = 0; // where row 1 is
};
