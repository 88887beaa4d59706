#pragma once
#include <memory>

#include "data/experience/IAppExperienceConditionData.h"

// Something that has to come true in the player's use of the app. Once it has, it stays so for this run.
class IAppExperienceCondition {
public:
    virtual ~IAppExperienceCondition() = default;

    AppExperienceConditionType ConditionType() const { return _conditionType; }
    bool IsDone() const { return _isDone; }

    // Begins with this goal, or goes on where an earlier run stood. A goal that was reached is not replaced.
    void Create(const std::string& goal);
    // Takes note of a use, or of the day.
    virtual void CheckUp() = 0;

protected:
    IAppExperienceCondition(
        int32_t handlerID, IAppExperienceConditionData& conditionData, AppExperienceConditionType conditionType)
        : _handlerID(handlerID)
        , _conditionType(conditionType)
        , _conditionData(conditionData)
    {
    }
    virtual std::string FirstValue() const = 0;
    virtual bool IsReached(const std::string& value, const std::string& goal) const = 0;

    std::optional<std::string> Value() const { return _conditionData.Get(_handlerID, _conditionType); }
    void SetValue(const std::string& value) { _conditionData.Set(_handlerID, _conditionType, value); }
    bool CheckIsDone() const;
    void Update() { _isDone = _isDone || CheckIsDone(); }

private:
    const int32_t _handlerID;
    const AppExperienceConditionType _conditionType;
    IAppExperienceConditionData& _conditionData;
    bool _isDone = false;
};
