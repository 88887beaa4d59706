/*
 * Keeps a cell's caption, plain look and checked state; Init must come before Check and Uncheck,
 * which write through the parts it finds.
 */
#pragma once
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"

// One starting hand in the grid of the range editor.
class RangeGuideObj : public Component {
public:
    struct Look {
        std::string SpriteName;
        Colour TextColour;
    };
    void Init(std::string caption, const Look& unchecked);
    void Check(const Look& look);
    void Uncheck() { Show(_unchecked, false); }
    bool IsChecked() const { return _isChecked; }
    const std::string& caption() const { return _caption; }

private:
    void Show(const Look& look, bool isChecked);

    Ref<Sprite> _rangeSprite;
    Ref<Label> _rangeLabel;
    std::string _caption;
    // Kept per cell, while the checked look is handed in at each Check.
    Look _unchecked;
    bool _isChecked = false;
};
