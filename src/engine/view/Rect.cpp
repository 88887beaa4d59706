/*
 * Holds the size, alpha, depth and pivot of an object and works out its rectangle, in its own
 * space and in the world. Width and Height measure first, and with margins the width then comes
 * from the nearest rectangle above, so a change up there needs no message down here. A new size,
 * alpha, depth or pivot marks the app as changed; an equal one does not.
 */
#include "engine/view/Rect.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Widget.h"

void Rect::Describe(ComponentInfo& info)
{
    info.Field("width", &Rect::_width);
    info.Field("height", &Rect::_height);
    info.Field("alpha", &Rect::_alpha);
    info.Field("depth", &Rect::_depth);
    info.Field("pivot", &Rect::_pivot);
    info.Field("margins", &Rect::ReadMargins);
}

void Rect::OnCreated() { Object().Rect = this; }

void Rect::OnDestroyed()
{
    // Another rectangle may have taken the place since, and that one must stay.
    if (Object().Rect == this)
        Object().Rect = nullptr;
}

// Objects that were never active have not been told of their rectangle yet.
Rect* Rect::Of(const SceneObject& object)
{
    return object.Rect ? static_cast<Rect*>(object.Rect) : object.GetComponent<Rect>();
}

void Rect::ReadMargins(Vector2 margins)
{
    _margins = margins;
    _hasMargins = true;
}

const Rect* Rect::Above() const
{
    for (const SceneObject* above = Object().Parent(); above; above = above->Parent()) {
        if (const Rect* rect = Of(*above))
            return rect;
    }
    return nullptr;
}

void Rect::Measure() const
{
    // The margins are left and right: below a rectangle 300 wide, 10 and 20 give 270.
    // Above()->Width() measures in turn, so a chain of such rectangles is worked out from the top.
    const Rect* above = _hasMargins ? Above() : nullptr;
    if (above)
        _width = std::max(above->Width() - int(_margins.X + _margins.Y), 0);
}

int Rect::Width() const
{
    Measure();
    // A size below zero, as Picture uses for one not yet known, is told as 0.
    return std::max(_width, 0);
}

int Rect::Height() const
{
    Measure();
    return std::max(_height, 0);
}

// With margins and a rectangle above, Measure here writes over the width that is set.
void Rect::SetSize(int width, int height)
{
    width = std::max(width, 0);
    height = std::max(height, 0);
    if (width == _width && height == _height)
        return;
    _width = width;
    _height = height;
    App::Changed();
}

void Rect::SetAlpha(float alpha)
{
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (alpha == _alpha)
        return;
    _alpha = alpha;
    App::Changed();
}

float Rect::EffectiveAlpha() const
{
    // Multiplied all the way up: 0.5 below a parent with 0.5 gives 0.25.
    float alpha = _alpha;
    for (const SceneObject* above = Object().Parent(); above; above = above->Parent()) {
        if (const Rect* rect = Of(*above))
            alpha *= rect->_alpha;
    }
    return alpha;
}

void Rect::SetDepth(int depth)
{
    if (depth == _depth)
        return;
    _depth = depth;
    App::Changed();
}

// The origin's place as a share of the size, from the bottom-left corner.
static Vector2 Share(Pivot pivot) { return { float(int(pivot) % 3) / 2, 1 - float(int(pivot) / 3) / 2 }; }

void Rect::SetPivot(Pivot pivot)
{
    // Moves the object along with its origin, so that without margins the rectangle keeps its
    // place. From pivot 0 to 4 at 100 by 40, the way is 0.5 and -0.5, and the step 50 and -20,
    // then scaled and turned into the parent's space.
    const Vector2 way = Share(pivot) - Share(_pivot);
    const Vector3 local { way.X * float(Width()), way.Y * float(Height()) };
    SceneObject& object = Object();
    object.SetLocalPosition(
        object.LocalPosition() + object.LocalRotation() * Vector3::Scale(object.LocalScale(), local));
    SetRawPivot(pivot);
}

// Leaves the object where it is, so the rectangle shifts around it instead.
void Rect::SetRawPivot(Pivot pivot)
{
    if (pivot == _pivot)
        return;
    _pivot = pivot;
    App::Changed();
}

Rectangle Rect::LocalArea() const
{
    const float width = float(Width()), height = float(Height());
    const Vector2 share = Share(_pivot);
    const Rect* above = _hasMargins ? Above() : nullptr;
    // At 100 by 40, pivot 4 puts the corner at -50, -20. With margins, x is counted from the left
    // edge above instead, in numbers of that rectangle's own space; y still follows the pivot.
    return { above ? above->LocalArea().X + _margins.X : -share.X * width, -share.Y * height, width, height };
}

std::array<Vector3, 4> Rect::LocalCorners() const
{
    const Rectangle area = LocalArea();
    const float right = area.X + area.Width, top = area.Y + area.Height;
    // Bottom left, top left, top right, bottom right.
    return { Vector3 { area.X, area.Y }, { area.X, top }, { right, top }, { right, area.Y } };
}

std::array<Vector3, 4> Rect::WorldCorners() const
{
    std::array<Vector3, 4> corners = LocalCorners();
    for (Vector3& corner : corners)
        corner = Object().ToWorld(corner);
    return corners;
}

void Rect::SetRect(float x, float y, float width, float height)
{
    // What was converted between spaces may miss a whole number by a hair.
    SetSize(int(width + 0.001f), int(height + 0.001f));
    const Vector2 share = Share(_pivot);
    SceneObject& object = Object();
    // The reverse of LocalArea without margins: x and y are the bottom-left corner in the parent's
    // space, and the object goes to where the pivot lies from there.
    object.SetLocalPosition({ x + share.X * width, y + share.Y * height, object.LocalPosition().Z });
}

Box WidgetBounds(const SceneObject& object, const SceneObject* relativeTo, bool withInactive)
{
    Box box;
    const Matrix toSpace = relativeTo ? relativeTo->World().Inverse() : Matrix();
    for (const Widget* widget : object.GetComponentsBelow<Widget>(withInactive)) {
        // With inactive objects, disabled widgets count as well.
        if (!withInactive && !widget->IsEnabled())
            continue;
        // All four corners are needed, as in a turned widget any of them may lie outermost.
        for (const Vector3 corner : widget->WorldCorners())
            box.Add(toSpace.Point(corner));
    }
    return box;
}
