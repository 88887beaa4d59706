/*
 * Attaches the target to the manager when it starts and detaches it when it is destroyed, since
 * pop-ups open only on attached targets.
 */
#include "ui/popup/PopupTarget.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "ui/popup/PopupManager.h"

void PopupTarget::Describe(ComponentInfo& info) { info.Field("targetCameraLayer", &PopupTarget::targetCameraLayer); }

void PopupTarget::OnStarted()
{
    Component::OnStarted();
    if (PopupManager* manager = PopupManager::Instance())
        manager->AttachPopupTarget(this);
    StartRoutine(MoveToLayer());
}

Routine PopupTarget::MoveToLayer()
{
    // The layer changes one frame after the start; an unknown layer name leaves the object where
    // it is.
    co_await NextFrame();
    const auto layer = Layers::Find(targetCameraLayer);
    if (layer && Object().Layer() != *layer)
        Object().SetLayer(*layer);
}

void PopupTarget::OnDestroyed()
{
    if (PopupManager* manager = PopupManager::Instance())
        manager->DetachPopupTarget(this);
    Component::OnDestroyed();
}
