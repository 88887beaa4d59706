#pragma once
#include <functional>

#include "engine/view/ChoiceList.h"
#include "engine/view/Font.h"

// A drop-down list in the system's own font, where that can draw the game's texts.
class UIPopupListVariantFont : public ChoiceList {
public:
    static void Describe(ComponentInfo& info);

    Asset<Font> variantFont;
    // For all of them; set once, at start.
    static inline std::function<bool()> onCheckVariantCallback;

protected:
    void OnCreated() override;
};
