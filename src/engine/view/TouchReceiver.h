#pragma once
#include "engine/core/Maths.h"

// Told of what a finger or the mouse does to its object. Every component that derives from this one is told, in the
// components' order, also while it is disabled.
class TouchReceiver {
public:
    // The release always follows, also when the finger has left the object or the object was disabled meanwhile.
    virtual void OnPress(bool pressed) { }
    // The press has become something else, such as scrolling: no click follows, but still the release.
    virtual void OnPressTaken() { }
    // Comes before any OnClick: what a click changes is changed when its handlers run.
    virtual void OnBeforeClick() { }
    virtual void OnClick() { }
    // After the second click.
    virtual void OnDoubleClick() { }
    virtual void OnHover(bool over) { }
    // The object pressed last is the selected one.
    virtual void OnSelect(bool selected) { }
    // The finger that holds the object has moved by this many pixels.
    virtual void OnDrag(Vector2 way) { }
    // A finger that holds another object slides onto this one.
    virtual void OnDragOver() { }

protected:
    ~TouchReceiver() = default;
};
