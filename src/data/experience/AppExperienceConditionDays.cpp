#include "data/experience/AppExperienceConditionDays.h"

#include "engine/device/HostSetup.h"

static constexpr const char* kDateFormat = "yyyy-MM-dd";

std::string AppExperienceConditionDays::FirstValue() const { return HostSetup::Get().Clock.Now().Print(kDateFormat); }

bool AppExperienceConditionDays::IsReached(const std::string& startDate, const std::string& days) const
{
    return HostSetup::Get().Clock.Now() >= LocalDateTime::Parse(startDate, kDateFormat).AddDays(std::stoi(days));
}
