/*
 * Adds the component types of the data folder to the caller's registry, with one Add call for each
 * class.
 */
#include "data/Types.h"

#include "data/experience/AppExperienceHandleManager.h"
#include "data/patch/DLCDownloadManager.h"
#include "data/patch/DLCRepository.h"
#include "data/patch/NewVersionChecker.h"
#include "engine/core/ComponentType.h"

void RegisterData(Types& types)
{
    types.Add<AppExperienceHandleManager>();
    types.Add<DLCDownloadManager>();
    types.Add<DLCRepository>();
    types.Add<NewVersionChecker>();
}
