#pragma once
#include <vector>

#include "engine/core/Component.h"

class Widget;

// A share from 0 to 1, shown by foregrounds that grow from their left end up to the width that the template gives them.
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
    std::vector<int> _fullWidths;
    float _value = 0;
};
