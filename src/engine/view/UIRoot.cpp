/*
 * Scales the root so that its height spans two world units.
 */
#include "engine/view/UIRoot.h"

#include "engine/core/ComponentInfo.h"

void UIRoot::Describe(ComponentInfo& info)
{
    info.Field("height", &UIRoot::SetHeight);
    info.Field("fitsWidth", &UIRoot::_fitsWidth);
    info.Field("fitsHeight", &UIRoot::_fitsHeight);
}

void UIRoot::SetHeight(int height)
{
    // The scale divides by it; 640 gives 0.003125.
    _height = std::max(height, 1);
    Object().SetLocalScale(Vector3::One() * (2 / float(_height)));
}
