/*
 * Sets the UI root's height once, at start, on screens whose aspect is below that of
 * _workScreenSize.
 */
#include "base/FitUIRootHeightOnDevice.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/UIRoot.h"

static constexpr float kInterfaceWidth = 1136; // units

void FitUIRootHeightOnDevice::Describe(ComponentInfo& info)
{
    info.Field("workScreenSize", &FitUIRootHeightOnDevice::_workScreenSize);
}

void FitUIRootHeightOnDevice::OnStarted()
{
    UIRoot* const root = Object().GetComponent<UIRoot>();
    // Height is width divided by aspect: at 1.5, 1136 / 1.5 gives 757, the fraction cut off.
    if (root && ScreenInfo::Aspect() < _workScreenSize.X / _workScreenSize.Y)
        root->SetHeight(int(kInterfaceWidth / ScreenInfo::Aspect()));
}
