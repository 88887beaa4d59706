#pragma once
#include <span>

#include "engine/view/PixelBox.h"

// The parts of the screen that have to be drawn anew: a few boxes that hold them all, and little else.
class ChangedParts {
public:
    void Add(PixelBox box);
    void Clear() { _count = 0; }
    std::span<const PixelBox> Boxes() const { return { _boxes, _count }; }

private:
    static constexpr size_t kMost = 4; // each is a round through the picture
    PixelBox _boxes[kMost + 1];
    size_t _count = 0;
};
