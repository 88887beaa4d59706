#pragma once
#include <string>

#include "engine/core/Component.h"

class Label;
class Sprite;
class TimerOld;
class Tween;

// A player's words in a bubble over his seat.
class playerChatTooltipUI : public Component {
public:
    void Init();
    void OpenChatMessage(const std::string& message);
    void CloseTooltip();

private:
    void OnFrame() override;

    Ref<SceneObject> _tooltip;
    Ref<Sprite> _backSprite;
    Ref<Label> _messagelabel;
    Ref<TimerOld> _timer;
};
