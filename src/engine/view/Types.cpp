/*
 * Enters the components of the view, and those for sound, in the list of types it is given. Each
 * is named by its class, so a new kind needs its header above as well as a line below.
 */
#include "engine/view/Types.h"

#include "engine/core/ComponentType.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Atlas.h"
#include "engine/view/Button.h"
#include "engine/view/Camera.h"
#include "engine/view/ChoiceList.h"
#include "engine/view/ClipPlayer.h"
#include "engine/view/FlickGesture.h"
#include "engine/view/Label.h"
#include "engine/view/PanGesture.h"
#include "engine/view/Panel.h"
#include "engine/view/Particles.h"
#include "engine/view/Picture.h"
#include "engine/view/ProgressBar.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/ScrollHandle.h"
#include "engine/view/Slider.h"
#include "engine/view/Sprite.h"
#include "engine/view/TapGesture.h"
#include "engine/view/TextField.h"
#include "engine/view/TextLog.h"
#include "engine/view/Toggle.h"
#include "engine/view/ToggleGroup.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "engine/view/TouchLayer.h"
#include "engine/view/TouchMute.h"
#include "engine/view/TweenTrigger.h"
#include "engine/view/Tweens.h"
#include "engine/view/UIRoot.h"
#include "engine/view/Widget.h"

void RegisterView(Types& types)
{
    types.Add<Camera>();
    types.Add<Panel>();
    types.Add<UIRoot>();
    types.Add<Widget>();
    types.Add<Atlas>();
    types.Add<Sprite>();
    types.Add<Particles>();
    types.Add<Picture>();
    types.Add<Label>();
    types.Add<TextLog>();

    // From here on, what is touched and what reacts to it.
    types.Add<TouchBox>();
    types.Add<TouchEvents>();
    types.Add<Button>();
    types.Add<Toggle>();
    types.Add<ToggleGroup>();
    types.Add<ProgressBar>();
    types.Add<Slider>();
    types.Add<ChoiceList>();
    types.Add<TextField>();
    types.Add<ScrollArea>();
    types.Add<ScrollHandle>();
    types.Add<RowList>();
    types.Add<TouchLayer>();
    // It describes no fields: its state comes from calls while the game runs.
    types.Add<TouchMute>();
    types.Add<FlickGesture>();
    types.Add<PanGesture>();
    types.Add<TapGesture>();

    // Only the finished kinds are entered. Tween and ValueTween leave Apply or the value's access
    // open, so no object can be made of them alone.
    types.Add<TweenPosition>();
    types.Add<TweenRotation>();
    types.Add<TweenScale>();
    types.Add<TweenAlpha>();
    types.Add<TweenColour>();
    types.Add<TweenWidth>();
    // No tween itself but a kind of Trigger, which is abstract, too, and therefore isn't entered.
    types.Add<TweenTrigger>();
    types.Add<ClipPlayer>();

    types.Add<SoundListener>();
    types.Add<SoundManager>();
    // It has no include of its own name: its declaration comes in through one of the headers
    // above, so take care when removing any.
    types.Add<SoundSource>();
}
