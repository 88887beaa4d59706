#pragma once
#include "engine/core/Component.h"
#include "protocol/Money.h"

class TweenScale;

// One day of the daily bonus: passed, today with its check mark, or to come.
class DailyBonusSlot : public Component {
public:
    enum class DayType { None, Past, Today, Future, FutureGoal };

    void SetData(DayType type, int32_t day, Money reward);
    // Coming days stand up and down in turn; the arrow leads on to the next. The last day has none.
    void UpdateFutureConnector(int32_t day, bool isUp);
    void CheckToday();
    int GetWidth() const; // of what is shown
    DayType dayType() const { return _dayType; }

private:
    void FindLooks();
    void OnChecked();

    Ref<SceneObject> _looks[5]; // by DayType
    Ref<SceneObject> _currentTypeObj, _todayCheck, _todayCheckEffect;
    DayType _dayType = DayType::None;
    bool _isInited = false;
};
