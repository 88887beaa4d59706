#pragma once
#include "engine/core/Component.h"
#include "engine/view/Label.h"

// Keeps what its object holds side by side, each as wide as it is or as its text prints: a coin and its amount. The
// line's left end, middle or right end stays at the object's place. Labels in it are aligned to the left.
class LineUp : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnEnabled() override { Arrange(); }
    void OnFrame() override { Arrange(); }
    void Arrange();

    Align _align = Align::Center;
    float _gap = 0; // between two
};
