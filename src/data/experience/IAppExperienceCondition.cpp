/*
 * Brings a condition's stored goal and value together and decides whether it is done.
 */
#include "data/experience/IAppExperienceCondition.h"

#include "base/log/LogWriter.h"

void IAppExperienceCondition::Create(const std::string& goal)
{
    const auto stored = _conditionData.GetGoal(_handlerID, _conditionType);
    if (!stored)
        SetValue(FirstValue());
    // With goal 5 and 2 uses stored, a new goal of 10 is taken and the count stays 2; with 5 uses
    // stored, goal 5 remains.
    if (stored != goal && !CheckIsDone())
        _conditionData.SetGoal(_handlerID, _conditionType, goal);
    Update();
}

bool IAppExperienceCondition::CheckIsDone() const
{
    const auto value = Value(), goal = _conditionData.GetGoal(_handlerID, _conditionType);
    if (!value || !goal)
        return false;
    try {
        return IsReached(*value, *goal);
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[AppExperience] {}", error.what());
        return false;
    }
}
