/*
 * Makes the logo fully visible at creation and fades it out on request; the end of the root's fade
 * destroys the object.
 */
#include "ui/screen/Logo.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Panel.h"
#include "engine/view/Tweens.h"

void Logo::OnCreated()
{
    if (Panel* const panel = Object().Find<Panel>("UI Root"))
        panel->SetAlpha(1);
}

void Logo::DisappearLogo()
{
    TweenAlpha* const effect = FindPart<TweenAlpha>("UI Root");
    // Set before playing, so the end of the fade finds it.
    effect->OnFinished.Set(Callback(this, [this] { Object().Destroy(); }));
    effect->PlayForward();
    // The maker's name goes first: the game's stands there next.
    if (TweenAlpha* const name = Object().Find<TweenAlpha>("UI Root/maker"))
        name->PlayForward();
}
