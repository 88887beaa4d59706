#pragma once
#include <string>

#include "base/scene/ApplicationManager.h"

class Label;
class Sprite;

// The time of day and the network, whose sign blinks while there is none.
class TimeBar : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnCreated() override;
    void OnFrame() override;
    void ChangeConnectionType(ConnectionType type);
    void Blink();

    Ref<Sprite> _signalSprite;
    Ref<Label> _timeLabel;
    std::string _lastDateString;
    bool _isBlink = false;
    double _lastBlinkTime = 0;
    float blinkInterval = 0.5f; // seconds
};
