#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Label;
class Sprite;
class TimerOld;

// A player's words in a bubble over his photo, or beside it.
class playerChatTooltipUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Init();
    void OpenChatMessage(const std::string& message);
    void CloseTooltip();

private:
    void OnFrame() override;
    void Fit(int mostWidth);
    void Place();
    Vector3 OwnPlace() const;
    float Overhang() const;
    float Sidestep(float halfWidth, float halfHeight) const;

    bool _isBeside = false; // at the left: over the local player stands what he can do
    Ref<SceneObject> _tooltip, _tip;
    Ref<Sprite> _backSprite;
    Ref<Label> _messagelabel;
    Ref<TimerOld> _timer;
};
