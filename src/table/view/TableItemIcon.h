#pragma once
#include <functional>

#include "engine/core/Component.h"

class Sprite;
class UISpriteAnimation;

// The picture of a table item, still or moving. What is unknown shows the common default.
class TableItemIcon : public Component {
public:
    // Its atlas may take a moment to load.
    void SetIcon(uint32_t itemIndex);
    // A gift has arrived: a moving picture begins to move.
    void OnPlayerReceived();
    std::function<void()> onFallback; // not even the default can be shown

protected:
    void OnCreated() override;

private:
    Routine LoadIcon();
    void SetFallback();
    void AdjustSize();

    Ref<Sprite> _iconImg;
    Ref<UISpriteAnimation> _sprAnim;
    uint32_t _itemIndex = 0;
};
