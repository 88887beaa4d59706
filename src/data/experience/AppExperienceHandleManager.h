#pragma once
#include <map>

#include "base/shared/SingletonComponent.h"
#include "data/experience/AppExperienceHandler.h"

// Calls back once the player has used the app in a certain way: for some days, or so many times.
//
//   auto& rating = AppExperienceHandleManager::Instance()->CreateHandler(1, store, [] { AskForRating(); });
//   rating.AddCondition(AppExperienceConditionType::kDays, 3);
class AppExperienceHandleManager : public SingletonComponent<AppExperienceHandleManager> {
public:
    static void Describe(ComponentInfo& info);

    // Replaces a handler of the same id.
    AppExperienceHandler& CreateHandler(
        int32_t id, std::shared_ptr<IAppExperienceConditionData> conditionData, std::function<void()> callback);
    void CheckUp(int32_t id, AppExperienceConditionType conditionType);
    void TryToHandle();
    void TryToHandle(int32_t id);

private:
    std::shared_ptr<AppExperienceHandler> Find(int32_t id) const;

    std::map<int32_t, std::shared_ptr<AppExperienceHandler>> _handlers;
};
