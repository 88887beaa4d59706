#include "engine/view/ScrollArea.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Panel.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollSpring.h"

static constexpr float kSlop = 12; // a finger that moves less may still mean a click
static constexpr float kSlowing = 3; // how fast a glide loses its speed
static constexpr float kLeastSpeed = 12; // units a second
static constexpr float kCatchSpeed = 100; // a touch on a faster glide only stops it
static constexpr float kSpringBack = 2; // strength
static constexpr double kSwipe = 0.3; // seconds; a longer press may halt before its end

void ScrollArea::Describe(ComponentInfo& info)
{
    info.Field("movement", &ScrollArea::_movement);
    info.Field("customMovement", &ScrollArea::_customMovement);
    info.Field("start", &ScrollArea::_start);
    info.Field("restricted", &ScrollArea::_restricted);
    info.Handler("GoTo", &ScrollArea::GoTo);
    info.Handler("GoToStart", &ScrollArea::GoToStart);
}

Panel& ScrollArea::GetPanel() const { return Object().GetOrAddComponent<Panel>(); }

void ScrollArea::MoveTo(Vector3 place)
{
    const Vector3 way = place - Object().LocalPosition();
    Object().SetLocalPosition(place);
    Panel& panel = GetPanel();
    panel.SetClipOffset(panel.ClipOffset() - way.XY());
}

void ScrollArea::MoveBy(Vector2 way) { MoveTo(Object().LocalPosition() + way); }

void ScrollArea::StopSpring()
{
    if (auto* spring = Object().GetComponent<ScrollSpring>())
        spring->Stop();
}

Box ScrollArea::ContentBounds() const { return _rows ? _rows->Bounds(Object()) : WidgetBounds(Object(), &Object()); }

Vector2 ScrollArea::Allowed(Vector2 way) const
{
    switch (_movement) {
    case Movement::Horizontal:
        return { way.X, 0 };
    case Movement::Vertical:
        return { 0, way.Y };
    case Movement::Free:
        return way;
    case Movement::Custom:
        return { way.X * _customMovement.X, way.Y * _customMovement.Y };
    }
    return way;
}

Vector2 ScrollArea::StartShare() const { return { float(int(_start) % 3) / 2, float(int(_start) / 3) / 2 }; }

// The way that puts this share of the content at the same share of the view.
Vector2 ScrollArea::WayTo(const Box& content, Vector2 share) const
{
    if (content.IsEmpty())
        return Allowed(GetPanel().ClipOffset());
    const Vector4 view = GetPanel().FinalClipRegion();
    const Vector3 size = content.Size();
    const Vector2 start = StartShare();
    const float x = size.X <= view.Z ? start.X : share.X, y = 1 - (size.Y <= view.W ? start.Y : share.Y);
    return Allowed({ view.X + (x - 0.5f) * view.Z - Lerp(content.Min.X, content.Max.X, x),
        view.Y + (y - 0.5f) * view.W - Lerp(content.Min.Y, content.Max.Y, y) });
}

void ScrollArea::GoTo(float x, float y)
{
    StopSpring();
    _gliding = false;
    // Rows that come into view may turn out to be the last ones, so that the end comes nearer.
    for (int pass = 0; pass < 100; ++pass) {
        const Vector2 way = WayTo(ContentBounds(), { x, y });
        if (way.Length() < 0.01f)
            return;
        MoveBy(way);
    }
}

void ScrollArea::GoToStart()
{
    const Vector2 start = StartShare();
    GoTo(start.X, start.Y);
}

Vector2 ScrollArea::WayBack() const
{
    const Box content = ContentBounds();
    const Vector2 first = WayTo(content, { 0, 0 }), last = WayTo(content, { 1, 1 });
    // Content that fills the view may lie anywhere between its two ends.
    return { std::clamp(0.0f, std::min(first.X, last.X), std::max(first.X, last.X)),
        std::clamp(0.0f, std::min(first.Y, last.Y), std::max(first.Y, last.Y)) };
}

bool ScrollArea::Press()
{
    _pulled = {};
    if (_fingers++ > 0)
        return _dragged;
    const bool wasGliding = _gliding && _speed.Length() > kCatchSpeed;
    _gliding = false;
    _speed = {};
    _pressed = true;
    return wasGliding;
}

bool ScrollArea::DragBy(Vector2 way)
{
    if (!_pressed)
        return false;
    way = Allowed(way) * (1 / float(_fingers));
    _pulled = _pulled + way;
    if (!_dragged) {
        _dragged = _pulled.Length() >= kSlop;
        if (_dragged)
            StopSpring();
        return _dragged;
    }
    // Beyond its ends the content follows the finger at half the way.
    if (_restricted && WayBack().Length() > 0.01f)
        way = way * 0.5f;
    _draggedWay = _draggedWay + way;
    MoveBy(way);
    return true;
}

// The last finger ends it.
bool ScrollArea::Release(double heldSeconds)
{
    const bool wasDragged = _dragged;
    _fingers = std::max(_fingers - 1, 0);
    if (_fingers > 0)
        return wasDragged;
    // Where frames are slow, the finger has come and gone before one could measure its speed.
    if (wasDragged && heldSeconds > 0 && heldSeconds < kSwipe) {
        const Vector2 speed = _pulled * float(1 / heldSeconds);
        if (speed.Length() > _speed.Length())
            _speed = speed;
    }
    _gliding = _pressed;
    _pressed = _dragged = false;
    return wasDragged;
}

void ScrollArea::OnFrame()
{
    const float seconds = Clock::UnscaledDelta();
    if (_dragged && seconds > 0)
        _speed = Lerp(_speed, std::exchange(_draggedWay, {}) * (1 / seconds), 0.6f);
    if (!_gliding)
        return;
    if (_speed.Length() >= kLeastSpeed) {
        MoveBy(_speed * seconds);
        _speed = _speed * std::exp(-kSlowing * seconds);
        if (const auto handler = _onGlide)
            handler();
    } else {
        _gliding = false;
    }
    if (const Vector2 back = _restricted ? WayBack() : Vector2(); back.Length() > 0.01f) {
        _gliding = false;
        ScrollSpring::Begin(*this, Object().LocalPosition() + back, kSpringBack);
    }
}

void ScrollArea::OnDisabled()
{
    _pressed = _dragged = _gliding = false;
    _fingers = 0;
}

void ScrollArea::SetRows(RowList* rows) { _rows = rows; }
