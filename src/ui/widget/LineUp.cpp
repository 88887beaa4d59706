#include "ui/widget/LineUp.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"

void LineUp::Describe(ComponentInfo& info)
{
    info.Field("align", &LineUp::_align);
    info.Field("gap", &LineUp::_gap);
}

static float WidthOf(const Rect& rect)
{
    const auto* const label = dynamic_cast<const Label*>(&rect);
    return label ? label->PrintedSize().X : float(rect.Width());
}

void LineUp::Arrange()
{
    float length = -_gap;
    for (const SceneObject* const child : Object().Children()) {
        if (const Rect* const rect = child->IsActive() ? Rect::Of(*child) : nullptr)
            length += WidthOf(*rect) + _gap;
    }
    float left = _align == Align::Left ? 0 : _align == Align::Right ? -length : -length / 2;
    for (SceneObject* const child : Object().Children()) {
        const Rect* const rect = child->IsActive() ? Rect::Of(*child) : nullptr;
        if (!rect)
            continue;
        Vector3 place = child->LocalPosition();
        const float x = std::round(left - rect->LocalArea().X);
        if (std::exchange(place.X, x) != x)
            child->SetLocalPosition(place);
        left += WidthOf(*rect) + _gap;
    }
}
