#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

// Keeps its object at a corner, an edge or the middle of the screen, whatever its size is now, and what hangs there as
// large as it was drawn: a tablet would show the interface smaller. The object above stands in the middle of the view,
// or will when the camera has come.
class ScreenAnchor : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnEnabled() override { _seen = {}; }
    void OnFrame() override;

    Vector2 _edge; // from -1 -1, the lower left corner, to 1 1
    bool _isForTablet = false; // laid out in a tablet's points: not enlarged there
    Vector3 _seen; // half the view in units of the object above, and the scale
};
