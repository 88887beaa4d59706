/*
 * Lets conditions keep their state in a database that belongs to someone else; the table is made
 * on construction if it isn't there yet.
 */
#pragma once
#include "data/GameDB.h"
#include "data/experience/IAppExperienceConditionData.h"

// Keeps goals and values in a table of a database.
class AppExperienceConditionProcGameDB : public IAppExperienceConditionData {
public:
    explicit AppExperienceConditionProcGameDB(kuvbase::GameDB& gameDB);

    void SetGoal(int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data) override;
    std::optional<std::string> GetGoal(int32_t handlerID, AppExperienceConditionType conditionType) override;
    void Set(int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data) override;
    std::optional<std::string> Get(int32_t handlerID, AppExperienceConditionType conditionType) override;

private:
    // The flag picks the row: true for the goal, false for the value reached so far.
    void Write(int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data, bool isGoal);
    std::optional<std::string> Read(int32_t handlerID, AppExperienceConditionType conditionType, bool isGoal);

    // Not owned, so the database has to outlive this object.
    kuvbase::GameDB& _gameDB;
};
