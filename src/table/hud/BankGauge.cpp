#include "table/hud/BankGauge.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Slider.h"
#include "engine/view/Widget.h"

void ShowIsCovered(const Slider& slider, bool isCovered)
{
    const Colour colour = Colour::Hex(isCovered ? 0xFFC000 : 0xF20000);
    for (const char* const part : { "foreground", "foreground2" }) {
        if (Widget* const gauge = slider.Object().Find<Widget>(part))
            gauge->SetColour(colour);
    }
}
