#include "ui/widget/ObjectActivator.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"

void ObjectActivator::Describe(ComponentInfo& info)
{
    info.Handler("Activate", &ObjectActivator::Activate);
    info.Handler("Deactivate", &ObjectActivator::Deactivate);
    info.Handler("SetActivate", &ObjectActivator::SetActivate);
    info.Handler("ActivateToggle", &ObjectActivator::ActivateToggle);
}

void ObjectActivator::SetActivate(Ref<SceneObject> object, bool isActive)
{
    (object ? *object : Object()).SetActive(isActive);
}

void ObjectActivator::ActivateToggle(Ref<SceneObject> object)
{
    SetActivate(object, !(object ? *object : Object()).IsActive());
}
