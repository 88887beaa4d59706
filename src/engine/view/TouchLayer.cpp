/*
 * Settles which camera a touch layer is seen through, its own or its layer's.
 */
#include "engine/view/TouchLayer.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"

void TouchLayer::Describe(ComponentInfo& info) { info.Field("camera", &TouchLayer::_camera); }

Camera* TouchLayer::GetCamera() const { return _camera ? _camera.Get() : Camera::ForLayer(Object().Layer()); }
