/*
 * Ties a set of conditions to one callback. AddCondition makes a condition and lets it take up its
 * stored state, CheckUp brings one up to date, and TryToHandle only reads what they have found so
 * far. A day that has passed during the run therefore counts only after a CheckUp for kDays.
 */
#include "data/experience/AppExperienceHandler.h"

#include "base/log/LogWriter.h"
#include "data/experience/AppExperienceConditionDays.h"
#include "data/experience/AppExperienceConditionUse.h"
#include "engine/basics/EnumNames.h"

AppExperienceHandler::AppExperienceHandler(
    int32_t id, std::shared_ptr<IAppExperienceConditionData> conditionData, std::function<void()> callback)
    : _id(id)
    , _conditionData(std::move(conditionData))
    , _callback(std::move(callback))
{
}
// Defined here because the header only declares IAppExperienceCondition, and destroying the list
// needs the whole type.
AppExperienceHandler::~AppExperienceHandler() = default;

IAppExperienceCondition* AppExperienceHandler::Find(AppExperienceConditionType conditionType) const
{
    // AddCondition refuses a second condition of the same kind, so the first match is the only
    // one.
    for (const auto& condition : _conditions) {
        if (condition->ConditionType() == conditionType)
            return condition.get();
    }
    return nullptr;
}

bool AppExperienceHandler::AddCondition(AppExperienceConditionType conditionType, int32_t goal)
{
    if (Find(conditionType)) {
        LogWriter::WriteWarningAll("[AppExperience] already set conditin: {}, id: {}", EnumName(conditionType), _id);
        return false;
    }
    // Conditions hold a plain reference to the store. _conditionData keeps it alive and, being
    // declared before _conditions, is released after them.
    if (conditionType == AppExperienceConditionType::kDays)
        _conditions.push_back(std::make_unique<AppExperienceConditionDays>(_id, *_conditionData));
    else
        _conditions.push_back(std::make_unique<AppExperienceConditionUse>(_id, *_conditionData));
    // Create may find the goal already reached in an earlier run, so the condition can be done at
    // once.
    _conditions.back()->Create(std::to_string(goal));
    return true;
}

void AppExperienceHandler::CheckUp(AppExperienceConditionType conditionType)
{
    if (IAppExperienceCondition* const condition = Find(conditionType))
        condition->CheckUp();
    else
        LogWriter::WriteWarningAll("[AppExperience] no exist condition: {}", EnumName(conditionType));
}

void AppExperienceHandler::TryToHandle()
{
    if (_conditions.empty())
        LogWriter::WriteWarningAll("[AppExperience] no exist conditions. need check!");
    // One unmet condition is enough to hold the callback back.
    for (const auto& condition : _conditions) {
        if (!condition->IsDone())
            return;
    }
    if (_callback) {
        _callback();
        LogWriter::WriteWarningAll("[AppExperience] handled callback: {}", _id);
    }
}
