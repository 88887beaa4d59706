#pragma once
#include "events/EventPlate.h"

class TweenScale;

// How many chocolates the player has, and whether they open a box.
class EventValentinesDayUI : public EventPlate {
public:
    static void Describe(ComponentInfo& info);
    // Puts it into UIManager.
    static void Create();

    // Open pop-ups of the event follow.
    void SetChocolateCount(int32_t count);
    // The change first, a moment later the sum.
    void AddChocolates(int32_t added, int32_t sum);
    void OnUiClick();

private:
    Routine UpdateLater(int32_t count);
    RoutineHandle CoUpdateChocolate;
};
