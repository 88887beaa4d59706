/*
 * Keeps handlers by id and passes check-ups and requests to call back on to them. CheckUp only
 * brings a condition up to date; the callback comes from TryToHandle, for one handler or for all.
 * An unknown id is logged and otherwise ignored.
 */
#include "data/experience/AppExperienceHandleManager.h"

#include "engine/core/ComponentInfo.h"

void AppExperienceHandleManager::Describe(ComponentInfo& info) { info.FullName("AppExperienceHandleManager"); }

AppExperienceHandler& AppExperienceHandleManager::CreateHandler(
    int32_t id, std::shared_ptr<IAppExperienceConditionData> conditionData, std::function<void()> callback)
{
    // Makes an empty entry for a new id, so a filled one means that a handler is being replaced.
    // The returned reference lasts only as long as its handler stays in use.
    std::shared_ptr<AppExperienceHandler>& handler = _handlers[id];
    if (handler)
        LogWriter::WriteWarningAll("[AppExperience] overwritted handler. id={}", id);
    handler = std::make_shared<AppExperienceHandler>(id, std::move(conditionData), std::move(callback));
    return *handler;
}

std::shared_ptr<AppExperienceHandler> AppExperienceHandleManager::Find(int32_t id) const
{
    const auto handler = _handlers.find(id);
    if (handler != _handlers.end())
        return handler->second;
    LogWriter::WriteWarningAll("[AppExperience] no exist handler id={}", id);
    return nullptr;
}

void AppExperienceHandleManager::CheckUp(int32_t id, AppExperienceConditionType conditionType)
{
    if (const auto handler = Find(id))
        handler->CheckUp(conditionType);
}

void AppExperienceHandleManager::TryToHandle()
{
    // The copy shares ownership, so a handler that is replaced by a callback still lives until the
    // loop ends.
    const auto handlers = _handlers; // callbacks may make new ones
    for (const auto& [_, handler] : handlers)
        handler->TryToHandle();
}

void AppExperienceHandleManager::TryToHandle(int32_t id)
{
    // The shared pointer keeps the handler alive even if its own callback replaces it under this
    // id.
    if (const auto handler = Find(id))
        handler->TryToHandle();
}
