/*
 * Stores goals and values of conditions as text rows in one database table. The four public
 * methods only choose the flag that tells a goal from a value; Write and Read do the work with it.
 * Database errors are logged and go no further, so callers go on without storage and see a failed
 * read as a missing entry.
 */
#include "data/experience/AppExperienceConditionProcGameDB.h"

#include "base/log/LogWriter.h"

AppExperienceConditionProcGameDB::AppExperienceConditionProcGameDB(kuvbase::GameDB& gameDB)
    : _gameDB(gameDB)
{
    try {
        // The flag is part of the key, so one condition has two rows. Handler 1 with a goal of 5
        // uses and 2 counted so far has "5" under flag 1 and "2" under flag 0.
        _gameDB.NonQuery("create table if not exists app_exp_condition_data (handler_id int, cond_type int,"
                         " cond_value varchar, is_goal_data int, primary key (handler_id, cond_type, is_goal_data))");
    } catch (const std::exception& error) {
        LogWriter::WriteInfoAll("[AppExperience] error using AppExperienceConditionProcGameDB Query: {}", error.what());
    }
}

void AppExperienceConditionProcGameDB::Write(
    int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data, bool isGoal)
{
    try {
        // The kind is stored as its number, 0 for kDays and 1 for kUse, so changing the order of
        // the enum would give stored rows another meaning. A second write with the same key
        // replaces the first.
        _gameDB.NonQuery("insert or replace into app_exp_condition_data"
                         " (handler_id, cond_type, cond_value, is_goal_data) values (?, ?, ?, ?)",
            handlerID, int32_t(conditionType), data, isGoal);
    } catch (const std::exception& error) {
        LogWriter::WriteInfoAll("[UserData] error using AppExperienceConditionProcGameDB {} Query: {}",
            (isGoal ? "SetGoal" : "Set"), error.what());
    }
}

std::optional<std::string> AppExperienceConditionProcGameDB::Read(
    int32_t handlerID, AppExperienceConditionType conditionType, bool isGoal)
{
    try {
        RowReader row = _gameDB.Query(
            "select cond_value from app_exp_condition_data where handler_id=? and cond_type=? and is_goal_data=?",
            handlerID, int32_t(conditionType), isGoal);
        // The three conditions cover the whole primary key, so there is one row at most.
        if (row.Read())
            return row.Get<std::string>(0);
    } catch (const std::exception& error) {
        LogWriter::WriteInfoAll("[UserData] error using AppExperienceConditionProcGameDB {} Query: {}",
            (isGoal ? "GetGoal" : "Get"), error.what());
    }
    // Stands for both no row and a failed query.
    return std::nullopt;
}

void AppExperienceConditionProcGameDB::SetGoal(
    int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data)
{
    Write(handlerID, conditionType, data, true);
}
std::optional<std::string> AppExperienceConditionProcGameDB::GetGoal(
    int32_t handlerID, AppExperienceConditionType conditionType)
{
    return Read(handlerID, conditionType, true);
}
void AppExperienceConditionProcGameDB::Set(
    int32_t handlerID, AppExperienceConditionType conditionType, const std::string& data)
{
    Write(handlerID, conditionType, data, false);
}
std::optional<std::string> AppExperienceConditionProcGameDB::Get(
    int32_t handlerID, AppExperienceConditionType conditionType)
{
    return Read(handlerID, conditionType, false);
}
