#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Content.h"
#include "engine/core/Maths.h"

class Camera;
class Rect;
class UIRoot;

// Keeps the rectangle of its object at its distances from others, or from the screen's edges, on any screen. Distances
// and sizes are pixels of the screen on which they were recorded. Enabled for one frame it lays out once.
class UIRectLayout : public Component {
public:
    static void Describe(ComponentInfo& info);

    enum class Edge { Left, Top, Right, Bottom };
    struct Data {
        static void Describe(ComponentInfo& info);
        Edge edge = Edge::Left;
        Ref<Rect> rect; // whose facing edge counts; none, or one without a parent: the screen's
        float space = 0; // negative to the left and downward
        Vector2 initRectSize, initScreenSize;
    };
    const std::vector<Data>& GetData() const { return _alignData; }

    void UpdateLayout();

    // --- recording, from where things lie now
    void AddData(Edge edge, Rect* relativeTo); // instead of what there was for this edge
    void RemoveData(Edge edge);
    void ClearData() { _alignData.clear(); }
    void UpdateData(size_t index, Rect* relativeRect);
    void UpdateData(size_t index, float space) { _alignData.at(index).space = space; }
    void UpdateCurrentSpace();
    // Each rectangle below keeps its own distances to the same others.
    void AttachThisLayoutsToChildren();
    void DestroyRectLayoutOfChildren();

private:
    struct ScreenBox {
        float Left, Bottom, Right, Top;
    };
    void OnStarted() override;
    void OnFrame() override { UpdateLayout(); }
    void OnDestroyed() override;

    const Camera* GetCamera();
    ScreenBox GetRectBounds(const Rect& rect);
    // What lies behind each edge of a rule: the facing edges of the others, or the screen's.
    ScreenBox ReferenceOf(const Data& data);
    float CalculateSpace(const Data& data, const ScreenBox& own);
    Data Record(Edge edge, Rect* relativeTo);
    Vector2 CalculateVirtualScreenAspectRatio(Vector2 initScreenSize);
    void CalculateBounds(const Data& data, unsigned& pinned, ScreenBox& box);

    std::vector<Data> _alignData;
    Ref<Camera> _camera;
    Ref<UIRoot> _uiRoot;
};
