/*
 * Finds what lies under a pixel. Enabled boxes enter a list shared by all; At asks the View for
 * the draw order, clipping and camera of each, and sends a ray only at those that would lie above
 * the best one so far.
 */
#include "engine/view/TouchBox.h"

#include <algorithm>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"
#include "engine/view/TouchMute.h"
#include "engine/view/View.h"

static std::vector<TouchBox*> s_boxes;

void TouchBox::Describe(ComponentInfo& info)
{
    info.Field("centre", &TouchBox::SetCentre);
    info.Field("size", &TouchBox::SetSize);
    info.Field("margin", &TouchBox::_margin);
    info.Field("harmless", &TouchBox::_isHarmless);
}

void TouchBox::OnEnabled()
{
    _enabledAt = Clock::RealTime();
    s_boxes.push_back(this);
}

void TouchBox::OnDisabled() { std::erase(s_boxes, this); }

Vector3 TouchBox::Centre() const
{
    // With a size set, the rectangle no longer counts and the centre is taken from the object's
    // origin.
    const Rect* rect = _size ? nullptr : Rect::Of(Object());
    if (!rect)
        return _centre;
    const Rectangle area = rect->LocalArea();
    // An area from X -20 with a width of 100 moves the centre by 30.
    return _centre + Vector3 { area.X + area.Width / 2, area.Y + area.Height / 2 };
}

Vector3 TouchBox::Size() const
{
    if (_size)
        return *_size;
    const Rect* rect = Rect::Of(Object());
    // The margin lies on both sides: a width of 100 with a margin of 10 gives 120.
    return rect ? Vector3 { float(rect->Width()) + 2 * _margin.X, float(rect->Height()) + 2 * _margin.Y } : Vector3();
}

double TouchBox::TouchableSince() const { return std::max(_enabledAt, TouchMute::LastOn(Object())); }

void TouchBox::SetCentre(Vector3 centre)
{
    _centre = centre;
    App::Changed();
}

void TouchBox::SetSize(Vector3 size)
{
    _size = size;
    App::Changed();
}

// The box is taken as flat: what can be touched is what the eye sees of its middle plane.
std::optional<Vector3> TouchBox::Meet(const Ray& ray) const
{
    const Matrix& world = Object().World();
    const Vector3 centre = Centre(), normal = Vector3::Cross(world.Right, world.Up);
    // The normal isn't of unit length but grows with both axes, so the limit below is scaled by
    // their lengths, too.
    const float slope = Vector3::Dot(normal, ray.Direction);
    // An object without width or height, or one seen from its edge.
    if (std::abs(slope) < 1e-5f * world.Right.Length() * world.Up.Length() || slope == 0)
        return std::nullopt;
    const Vector3 middle = world.Point(centre);
    const Vector3 point = ray.Origin + ray.Direction * (Vector3::Dot(normal, middle - ray.Origin) / slope);

    // The share of each axis: the other one, turned by a quarter, takes it out.
    const auto along = [&](Vector3 axis, Vector3 other) {
        // This is at right angles to the other axis, so whatever part of the way lies along that
        // one drops out, also when the axes are skewed. The axes keep their scale, so the result
        // is in the object's units, like the size.
        const Vector3 across = Vector3::Cross(other, normal);
        return Vector3::Dot(point - middle, across) / Vector3::Dot(axis, across);
    };
    const Vector3 size = Size();
    if (std::abs(along(world.Right, world.Up)) > size.X / 2 || std::abs(along(world.Up, world.Right)) > size.Y / 2)
        return std::nullopt;
    return point;
}

TouchBox::Hit TouchBox::At(Vector2 pixel)
{
    View& view = View::Get();
    Hit best;
    uint64_t order = 0;
    for (TouchBox* box : s_boxes) {
        const Shown* shown = box->IsDestroyed() ? nullptr : view.Find(box->Object());
        // Order starts at 0, which is a valid place, so it is compared only once there is a best
        // box. The ray comes last, as the costliest test.
        if (!shown || (best.Box && shown->Order <= order) || !view.IsUnclipped(*shown, pixel))
            continue;
        if (const auto point = box->Meet(shown->By->RayThrough(pixel))) {
            best = { box, *point };
            order = shown->Order;
        }
    }
    return best;
}
