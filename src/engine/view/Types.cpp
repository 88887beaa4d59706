#include "engine/view/Types.h"

#include "engine/core/ComponentType.h"
#include "engine/view/Camera.h"
#include "engine/view/ClipPlayer.h"
#include "engine/view/Panel.h"
#include "engine/view/SoundListener.h"
#include "engine/view/SoundManager.h"
#include "engine/view/TweenTrigger.h"
#include "engine/view/Tweens.h"
#include "engine/view/UIRoot.h"
#include "engine/view/Widget.h"

void RegisterView(Types& types)
{
    types.Add<Camera>();
    types.Add<UIRoot>();
    types.Add<Panel>();
    types.Add<Widget>();

    types.Add<TweenPosition>();
    types.Add<TweenRotation>();
    types.Add<TweenScale>();
    types.Add<TweenAlpha>();
    types.Add<TweenColour>();
    types.Add<TweenWidth>();
    types.Add<TweenTrigger>();
    types.Add<ClipPlayer>();

    types.Add<SoundListener>();
    types.Add<SoundManager>();
    types.Add<SoundSource>();
}
