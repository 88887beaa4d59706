/*
 * Sets the aspect of the object's camera once, when the component starts.
 */
#include "base/screen/CameraAspect.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/ScreenInfo.h"

void CameraAspect::Describe(ComponentInfo& info) { info.Field("aspect", &CameraAspect::_aspect); }

void CameraAspect::OnStarted()
{
    // The screen's shape is read only here, so later changes of it don't reach the camera.
    if (_aspect == 0)
        _aspect = ScreenInfo::Aspect();
    if (Camera* const camera = Object().GetComponent<Camera>())
        camera->SetAspect(_aspect);
}
