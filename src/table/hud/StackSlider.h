#pragma once
#include "engine/core/Entity.h"
#include "protocol/Money.h"

class IHoldemTableData;
class IPopup;
class Label;
class Slider;

// Between which amounts a player chooses his stack at a ring table, in whole big blinds.
struct StackLimits {
    // What the stake allows.
    explicit StackLimits(const IHoldemTableData& table);
    // False for a stake, or a kind of game, that only newer versions know.
    bool AreKnown() const { return Max != Money::Zero; }
    Money WholeBlinds(Money amount) const;
    float PositionOf(Money amount) const; // on the slider
    Money AmountAt(float position) const;

    Money Min, Max, BigBlind;
};

// The slider, and the amount above it, of a pop-up with which he does so.
class StackSlider {
public:
    StackSlider() = default;
    explicit StackSlider(const IPopup& popup);

    void SetPosition(float position);
    // By tenths, and onto them.
    void Move(int tenths);
    // Moves it onto the amount that it is nearest to, shows that one and whether these funds cover it.
    Money Choose(const StackLimits& limits, Money funds);

private:
    Ref<Slider> _slider;
    Ref<Label> _amount;
};
