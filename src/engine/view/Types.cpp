#include "engine/view/Types.h"

#include "engine/core/ComponentType.h"
#include "engine/view/Camera.h"
#include "engine/view/Panel.h"
#include "engine/view/UIRoot.h"
#include "engine/view/Widget.h"

void RegisterView(Types& types)
{
    types.Add<Camera>();
    types.Add<UIRoot>();
    types.Add<Panel>();
    types.Add<Widget>();
}
