/*
 * Passes the presses, releases and clicks on its object on to named lists of handlers.
 */
#include "engine/view/TouchEvents.h"

#include "engine/core/ComponentInfo.h"

void TouchEvents::Describe(ComponentInfo& info)
{
    info.Field("onPress", &TouchEvents::Pressed);
    info.Field("onRelease", &TouchEvents::Released);
    info.Field("onClick", &TouchEvents::Clicked);
}
