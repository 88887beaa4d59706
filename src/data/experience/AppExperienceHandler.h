#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "data/experience/IAppExperienceConditionData.h"

class IAppExperienceCondition;

// Calls back whenever it is asked to and all its conditions are met.
class AppExperienceHandler {
public:
    AppExperienceHandler(
        int32_t id, std::shared_ptr<IAppExperienceConditionData> conditionData, std::function<void()> callback);
    ~AppExperienceHandler();

    // The goal is a number of days or uses. False when there is a condition of this kind already.
    bool AddCondition(AppExperienceConditionType conditionType, int32_t goal);
    void CheckUp(AppExperienceConditionType conditionType);
    void TryToHandle();

private:
    IAppExperienceCondition* Find(AppExperienceConditionType conditionType) const;

    const int32_t _id;
    const std::shared_ptr<IAppExperienceConditionData> _conditionData;
    const std::function<void()> _callback;
    std::vector<std::unique_ptr<IAppExperienceCondition>> _conditions;
};
