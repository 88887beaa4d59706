#include "ui/widget/ListEdge.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"

static constexpr float kWay = 30; // interface units, in which it fades

void ListEdge::OnFrame()
{
    if (!_list || !_list->IsActiveAndEnabled())
        _list = Object().Parent()->GetComponentBelow<ScrollArea>();
    if (!_list)
        return;
    const Box lines = _list->ContentBounds();
    const Vector4 view = _list->GetPanel().FinalClipRegion();
    const float below = lines.IsEmpty() ? 0 : view.Y - view.W / 2 - lines.Min.Y;
    Object().GetComponent<Panel>()->SetAlpha(std::clamp(below / kWay, 0.0f, 1.0f));
}
