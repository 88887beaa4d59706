/*
 * Recolours a chip slider's bar and swaps its thumb sprite according to one flag from the caller.
 */
#include "table/hud/BankGauge.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Slider.h"
#include "engine/view/Sprite.h"

void ShowIsCovered(const Slider& slider, bool isCovered)
{
    const Colour colour = Colour::Hex(isCovered ? 0xFFC000 : 0xF20000);
    // Parts that a slider lacks are skipped, so it may have one bar or two.
    for (const char* const part : { "foreground", "foreground2" }) {
        if (Widget* const gauge = slider.Object().Find<Widget>(part))
            gauge->SetColour(colour);
    }
    if (Sprite* const thumb = slider.Object().Find<Sprite>("thumb"))
        thumb->SetSprite(isCovered ? "slider_thumb" : "slider_thumb_red");
}
