#pragma once
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/Rect.h"

class Panel;
class RowList;

enum class Movement { Horizontal, Vertical, Free, Custom };

// Scrolls the clipping panel on its object: the object moves one way, the clip offset the other. Both together are
// the whole state, and code may read or set them. Fingers reach it through a ScrollHandle only.
class ScrollArea : public Component {
public:
    static void Describe(ComponentInfo& info);

    Panel& GetPanel() const;
    Movement GetMovement() const { return _movement; }
    // Springs back when the view has passed the content's ends.
    bool IsRestricted() const { return _restricted; }
    void SetRestricted(bool restricted) { _restricted = restricted; }
    // Does a player's finger move it now?
    bool IsDragged() const { return _dragged; }

    // At once, without a spring. 0 is the left or upper end of the content, 1 the right or lower one.
    void GoTo(float x, float y);
    // The content's start, as the template sets it; content that is shorter than the view always rests there.
    void GoToStart();
    void MoveBy(Vector2 way);
    // The object's local position becomes this one.
    void MoveTo(Vector3 place);
    void StopSpring();

    // In the panel's space; empty without content.
    Box ContentBounds() const;

    // Runs at each step that the area glides after a release. One handler: setting it replaces the old one.
    void SetOnGlide(std::function<void()> handler) { _onGlide = std::move(handler); }

    // --- for handles and lists; each is true when the finger scrolls and so means no click. Several may lie on it.
    // Also when the press only stopped a glide.
    bool Press();
    bool DragBy(Vector2 way);
    bool Release(double heldSeconds);
    void SetRows(RowList* rows);

private:
    void OnFrame() override;
    void OnDisabled() override;
    Vector2 Allowed(Vector2 way) const;
    Vector2 StartShare() const;
    Vector2 WayTo(const Box& content, Vector2 share) const;
    // How the content must move for its ends to keep to the view.
    Vector2 WayBack() const;

    Movement _movement = Movement::Vertical;
    Vector2 _customMovement { 1, 1 }; // how far it follows the finger along each axis
    Pivot _start = Pivot::TopLeft;
    bool _restricted = true;

    Ref<RowList> _rows;
    std::function<void()> _onGlide;
    Vector2 _speed; // units a second
    Vector2 _pulled; // since the last press
    Vector2 _draggedWay; // in this frame
    int _fingers = 0;
    bool _pressed = false, _dragged = false, _gliding = false;
};
