#pragma once
#include <memory>
#include <string>

#include "protocol/Money.h"
#include "ui/widget/IncreasingNumber.h"

class Label;

// "$1.2M", "$950".
std::string ChipText(Money amount);

// An amount on a label that counts up to its new value. Its owner calls Update once a frame.
class ChipCounter {
public:
    void Init(SceneObject& owner, Label* label);
    void Set(Money amount); // at once
    void Count(Money amount);
    Money Amount() const { return _amount; } // that it shows or counts to
    bool IsCounting() const { return _shown != _amount; }
    // True when the label has just reached the amount.
    bool Update();

private:
    void Write(Money amount);

    std::unique_ptr<IncreasingUlong> _number;
    Ref<Label> _label;
    Money _amount, _shown;
};
