#pragma once
#include <vector>

#include "engine/core/Component.h"

class Widget;

// A share from 0 to 1 on the object's rectangle. Its foregrounds, which lie below it, grow from their left end; at 1
// they leave as much room at the right as at the left.
class ProgressBar : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Exactly the number that was set, within 0 and 1.
    float Value() const { return _value; }
    void SetValue(float value);
    // Runs at once after each change, whoever made it, also from inside its own handlers.
    Event<ProgressBar&> Changed;

protected:
    void OnCreated() override { ShowValue(); }
    virtual void ShowValue();

private:
    std::vector<Ref<Widget>> _foregrounds;
    float _margin = 0; // what they leave free at the left and, when full, at the right
    float _value = 0;
};
