/*
 * Maps a slider's value between 0 and 1 to whole levels and back, scaling by the index of the last
 * level; each move goes through the clamping GoTo.
 */
#include "lobby/LevelSlider.h"

#include <algorithm>
#include <cmath>

#include "engine/view/Slider.h"
#include "ui/UIManager.h"

LevelSlider::LevelSlider(const Ref<Slider>& slider, size_t levels)
    : _slider(slider)
    , _last(std::max(int(levels) - 1, 0))
{
}

int LevelSlider::Nearest() const { return int(std::nearbyint(_slider->Value() * float(_last))); }

int LevelSlider::Snap()
{
    const int level = Nearest();
    GoTo(level);
    return level;
}

void LevelSlider::GoTo(int level)
{
    // With five levels _last is 4, so level 3 gives 0.75 and level 9 is held at 1. A single level
    // has _last 0, which must not be divided by.
    _slider->SetValue(_last > 0 ? float(std::clamp(level, 0, _last)) / float(_last) : 0);
}

void LevelSlider::Step(int levels)
{
    GoTo(Nearest() + levels);
    UIManager::Instance()->PlayClickSFX();
}
