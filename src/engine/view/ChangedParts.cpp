/*
 * Keeps at most four boxes that cover all places added, joining boxes where that costs no extra
 * area or room runs out.
 */
#include "engine/view/ChangedParts.h"

static int64_t Area(const PixelBox& box) { return int64_t(box.Right - box.Left) * (box.Top - box.Bottom); }

static PixelBox Around(const PixelBox& a, const PixelBox& b)
{
    return { std::min(a.Left, b.Left), std::min(a.Bottom, b.Bottom), std::max(a.Right, b.Right),
        std::max(a.Top, b.Top) };
}

void ChangedParts::Add(PixelBox box)
{
    if (box.IsEmpty())
        return;
    _boxes[_count++] = box;
    // The newest joins whichever it costs least to join: when that draws nothing more, or when there are too many.
    while (_count > 1) {
        const PixelBox& newest = _boxes[_count - 1];
        size_t nearest = 0;
        int64_t least = INT64_MAX;
        for (size_t i = 0; i + 1 < _count; ++i) {
            // Two boxes of 10 by 10 side by side cost 200 - 100 - 100 = 0 and are joined; with a
            // gap of 10 between them it is 100.
            const int64_t more = Area(Around(_boxes[i], newest)) - Area(_boxes[i]) - Area(newest);
            if (more < least) {
                least = more;
                nearest = i;
            }
        }
        if (least > 0 && _count <= kMost)
            return;
        const PixelBox joined = Around(_boxes[nearest], newest);
        // The joined box becomes the newest and is tried again, since it may now reach others.
        _boxes[nearest] = _boxes[_count - 2];
        _boxes[_count - 2] = joined;
        --_count;
    }
}
