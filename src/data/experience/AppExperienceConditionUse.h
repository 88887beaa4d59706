/*
 * Counts calls of CheckUp, beginning at "0": with goal 3 the third call makes it done, and later
 * calls no longer change the count.
 */
#pragma once
#include "data/experience/IAppExperienceCondition.h"

// Something has been used so many times.
class AppExperienceConditionUse : public IAppExperienceCondition {
public:
    AppExperienceConditionUse(int32_t handlerID, IAppExperienceConditionData& conditionData)
        : IAppExperienceCondition(handlerID, conditionData, AppExperienceConditionType::kUse)
    {
    }
    void CheckUp() override;

private:
    std::string FirstValue() const override { return "0"; }
    bool IsReached(const std::string& count, const std::string& goal) const override;
};
