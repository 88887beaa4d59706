#pragma once
#include "engine/core/Component.h"
#include "engine/view/TouchReceiver.h"

class ScrollArea;

// Lets a finger that lies on its object scroll an area; the object needs a touch box. A press that scrolls is no click.
class ScrollHandle : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    // Until one is set, the nearest area above.
    ScrollArea* Area() const;

private:
    void OnDestroyed() override;
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 way) override;

    Ref<ScrollArea> _area;
    int _fingers = 0; // on it
};
