#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Maths.h"

class Camera;
class Panel;
class Rect;
class SceneObject;

// An upright part of the screen, in whole pixels from the bottom-left corner.
struct PixelBox {
    int Left = 0, Bottom = 0, Right = 0, Top = 0;

    bool IsEmpty() const { return Right <= Left || Top <= Bottom; }
    bool Contains(Vector2 pixel) const
    {
        return pixel.X >= float(Left) && pixel.Y >= float(Bottom) && pixel.X < float(Right) && pixel.Y < float(Top);
    }
    PixelBox And(const PixelBox& other) const;
    bool operator==(const PixelBox&) const = default;
};

// A panel or widget that is in the picture, with all that lies above it worked in.
struct Shown {
    Rect* What;
    SceneObject* Object;
    Camera* By;
    float Alpha;
    uint32_t Panel; // place of its panel's clip
    uint64_t Order; // the higher one lies on top: camera, panel, widget's depth, place in the tree
    bool IsOff; // a disabled widget: neither drawn nor touched itself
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

    // Where an object stands: the place of its own panel or widget, without one that of the nearest above. None when it
    // can't be seen or touched.
    const Shown* Find(const SceneObject& object);
    // Is this point within everything that clips it?
    bool IsUnclipped(const Shown& shown, Vector2 pixel) const { return Clip(shown).Contains(pixel); }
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
    PixelBox ClipOf(const Panel& panel, const Camera& camera) const;

    static View* s_view;

    std::vector<Shown> _list;
    std::vector<PanelPlace> _panels;
    std::vector<uint32_t> _ranks;
    Camera* _cameras[32] = {}; // by layer
    uint64_t _seen = ~0ull; // the number of changes that the list shows
};
