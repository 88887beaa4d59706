#pragma once
#include "engine/core/Component.h"

class Toggle;

// Of the toggles below it, hidden ones included, one at most is on. They are enabled and disabled with it.
class ToggleGroup : public Component {
public:
    static void Describe(ComponentInfo& info);

    // May the player switch the last one off? Code always may.
    bool CanBeNone() const { return _canBeNone; }
    void SwitchOthersOff(const Toggle& chosen) const;
    void SetEnabled(bool enabled) override;

private:
    void OnCreated() override;
    std::vector<Toggle*> Members() const;

    bool _canBeNone = false;
};
