/*
 * Keeps the height that the root starts with, and sets the root's height anew whenever the
 * screen's aspect changes.
 */
#include "base/screen/FitUIRootHeightOnDevice.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/UIRoot.h"

void FitUIRootHeightOnDevice::Describe(ComponentInfo& info)
{
    info.Field("workScreenSize", &FitUIRootHeightOnDevice::_workScreenSize);
}

void FitUIRootHeightOnDevice::OnStarted()
{
    if (const UIRoot* const root = Object().GetComponent<UIRoot>())
        _height = root->Height();
    OnFrame();
}

// Windows change their size, and phones unfold.
void FitUIRootHeightOnDevice::OnFrame()
{
    UIRoot* const root = Object().GetComponent<UIRoot>();
    // The exchange stores the new aspect and hands back the old one, which is 0 at first, so the
    // start isn't skipped.
    if (!root || std::exchange(_aspect, ScreenInfo::Aspect()) == ScreenInfo::Aspect())
        return;
    // A 1280 by 720 layout on a 5:4 screen gets a height of 1280 / 1.25 = 1024.
    const bool isNarrow = _aspect < _workScreenSize.X / _workScreenSize.Y;
    root->SetHeight(isNarrow ? int(_workScreenSize.X / _aspect) : _height);
}
