#pragma once
#include "engine/core/Component.h"

class ClipPlayer;

// Plays the clip "btnDown" on its object while a finger holds it, and back afterwards.
class DownAnimationButton : public Component {
public:
    static void Describe(ComponentInfo&) { }

private:
    void OnStarted() override;
    void OnDisabled() override;
    void OnPressed();
    void OnReleased();

    Ref<ClipPlayer> _clips;
};
