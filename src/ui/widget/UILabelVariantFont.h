#pragma once
#include <functional>

#include "engine/view/Label.h"

// A label in the system's own font, where that can draw the game's texts.
class UILabelVariantFont : public Label {
public:
    static void Describe(ComponentInfo& info);

    Asset<Font> variantFont;
    // For all of them; set once, at start.
    static inline std::function<bool()> onCheckVariantCallback;

protected:
    void OnCreated() override;
};
