#pragma once
#include <cstdint>
#include <optional>
#include <string>

enum class AppExperienceConditionType : int32_t { kDays, kUse };

// Keeps a goal and a value for each handler and kind of condition, across runs.
class IAppExperienceConditionData {
public:
    virtual ~IAppExperienceConditionData() = default;
    virtual void SetGoal(int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data) = 0;
    virtual std::optional<std::string> GetGoal(int32_t handlerID, AppExperienceConditionType conditionType) = 0;
    virtual void Set(int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data) = 0;
    virtual std::optional<std::string> Get(int32_t handlerID, AppExperienceConditionType conditionType) = 0;
};
