#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/view/PixelBox.h"

class Camera;
class Canvas;
class Panel;
class Rect;
class SceneObject;
class Widget;

// A panel or widget that is in the picture, with all that lies above it worked in.
struct Shown {
    Rect* What;
    SceneObject* Object;
    Camera* By;
    float Alpha;
    uint32_t Panel; // place of its panel's clip
    uint64_t Order; // the higher one lies on top: camera, panel, widget's depth, place in the tree
    bool IsOff; // a disabled widget: neither drawn nor touched itself
    bool IsPanel;
};

// What can be seen now, and in which order. The picture is made from it, and touches go by it.
class View {
public:
    View();
    ~View();
    View(const View&) = delete;
    static View& Get();

    // Brings the list up to date; at once when nothing has changed.
    void Collect();
    // In the order of the tree.
    const std::vector<Shown>& List() const { return _list; }

    // Makes the frame's picture; false when it would be the last one, at once when nothing has changed.
    bool Paint(Canvas& canvas);

    // Where an object stands: the place of its own panel or widget, without one that of the nearest above. None when it
    // can't be seen or touched.
    const Shown* Find(const SceneObject& object);
    // Is this point within everything that clips it?
    bool IsUnclipped(const Shown& shown, Vector2 pixel) const { return Clip(shown).Contains(pixel); }
    // How large a unit of the object's own space is on the screen.
    static float PixelsPerUnit(const Shown& shown);
    const PixelBox& Clip(const Shown& shown) const { return _panels[shown.Panel].Clip; }

private:
    struct PanelPlace {
        int Depth;
        uint32_t Rank;
        PixelBox Clip;
    };
    struct Above {
        float Alpha;
        uint32_t Panel;
    };
    void Walk(SceneObject& object, Above above);
    bool IsGliding(Widget& widget, Vector2 origin, Vector2 scale) const;
    PixelBox ClipOf(const Panel& panel, const Camera& camera) const;

    static View* s_view;

    std::vector<Shown> _list;
    std::vector<PanelPlace> _panels;
    std::vector<uint32_t> _ranks;
    std::vector<std::pair<uint64_t, uint32_t>> _sorted; // what is drawn: order and place in the list
    Camera* _cameras[32] = {}; // by layer
    uint32_t _pictures = 0;
    uint64_t _seen = ~0ull, _painted = ~0ull; // the numbers of changes that list and picture show
};
