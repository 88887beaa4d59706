#pragma once
#include <vector>

#include "engine/view/Tweens.h"

// Shifts a seat's photo with all that surrounds it, and leaves the plaque below it where it is.
class TweenPhotoPlace : public TweenPosition {
public:
    Vector3 Value() const override { return _shift; }
    void SetValue(Vector3 shift) override;

private:
    void Collect();

    std::vector<std::pair<Ref<SceneObject>, Vector3>> _parts; // with their places when nothing is shifted
    Vector3 _shift;
};
