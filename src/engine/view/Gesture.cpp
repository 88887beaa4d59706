/*
 * Passes each step of a touch to the enabled gestures, lower ranks first. Tell updates the
 * positions of all of them but calls Follow only for those that have seen the press and weren't
 * cancelled since.
 */
#include "engine/view/Gesture.h"

#include <algorithm>

#include "engine/core/ComponentInfo.h"
#include "engine/view/ScreenInfo.h"

std::vector<Gesture*> Gesture::s_active;

void Gesture::Describe(ComponentInfo& info) { info.Field("way", &Gesture::_way); }

void Gesture::OnEnabled()
{
    // Goes before the first higher rank, so equal ranks stay in the order in which they were
    // enabled.
    const auto after = std::find_if(s_active.begin(), s_active.end(), [&](Gesture* one) { return one->_rank > _rank; });
    s_active.insert(after, this);
}

void Gesture::OnDisabled()
{
    std::erase(s_active, this);
    if (_follows)
        Cancel();
}

void Gesture::Cancel()
{
    _follows = false;
    Reset();
    Cancelled();
}

void Gesture::Tell(Phase phase, Vector2 position, double time)
{
    // A copy, because handlers may enable or disable gestures and so change the list during the
    // loop.
    std::vector<Ref<Gesture>> all(s_active.begin(), s_active.end());
    for (const Ref<Gesture>& gesture : all) {
        if (!gesture || !gesture->IsActiveAndEnabled())
            continue;
        // A press has no previous place: the last touch may have ended far away.
        gesture->_previous = phase == Phase::Press ? position : gesture->_position;
        gesture->_position = position;
        gesture->_time = time;
        if (phase == Phase::Press)
            gesture->_follows = true;
        if (gesture->_follows)
            gesture->Follow(phase);
        if (phase == Phase::Release)
            gesture->_follows = false;
    }
}

float Gesture::Distance(Vector2 from, Vector2 to) const
{
    // On a screen 1280 high, 100 pixels are 50 units.
    const Vector2 way = (to - from) * (640 / float(std::max(ScreenInfo::Height(), 1)));
    switch (_way) {
    case Way::Any:
        return way.Length();
    case Way::Horizontal:
        // A movement of equal parts both ways counts for neither.
        return std::abs(way.X) > std::abs(way.Y) ? std::abs(way.X) : 0;
    case Way::Vertical:
        return std::abs(way.Y) > std::abs(way.X) ? std::abs(way.Y) : 0;
    }
    return 0;
}
