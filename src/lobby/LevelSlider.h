#pragma once
#include "engine/core/Entity.h"

class Slider;

// A slider that stops at each of some levels.
class LevelSlider {
public:
    LevelSlider() = default;
    LevelSlider(const Ref<Slider>& slider, size_t levels);

    // Moves it onto the nearest one, and returns that.
    int Snap();
    void GoTo(int level);
    // With a click's sound.
    void Step(int levels);

private:
    int Nearest() const;

    Ref<Slider> _slider;
    int _last = 0; // level, from 0 on
};
