/*
 * Gives the listed routines one step per frame, in the order of their start, on top of the first
 * step that start takes itself. A stopped job leaves the list at once, a finished one at the sweep
 * that closes the frame.
 */
#include "base/time/CoroutineManager.h"

#include <algorithm>

#include "engine/core/Callbacks.h"

CoroutineManager::Handle CoroutineManager::start(Routine routine, Callback finish)
{
    if (!routine)
        return nullptr;
    const Handle job(new CoroutineEx(std::move(routine), std::move(finish)));
    job->Advance();
    if (!job->KeepWaiting())
        return nullptr;
    _jobs.push_back(job);
    return job;
}

void CoroutineManager::stop(const Handle& handle)
{
    if (std::erase(_jobs, handle) > 0)
        handle->_finish = {}; // it may be in its last step
}

void CoroutineManager::stopAll()
{
    for (const Handle& job : std::exchange(_jobs, {}))
        job->_finish = {};
}

void CoroutineManager::forceFinish(const Handle& handle)
{
    if (std::find(_jobs.begin(), _jobs.end(), handle) != _jobs.end())
        handle->FinishNow();
}

void CoroutineManager::OnFrame()
{
    // A job may start and stop others; new ones have had their step.
    for (const Handle& job : std::vector(_jobs)) {
        // The loop walks a copy, so a job that an earlier one stopped in this frame must be looked
        // up in the live list.
        if (job->paused || std::find(_jobs.begin(), _jobs.end(), job) == _jobs.end())
            continue;
        try {
            job->Advance();
        } catch (...) {
            ReportCurrentException();
        }
    }
    // This also drops what forceFinish has completed, as it leaves the job listed.
    std::erase_if(_jobs, [](const Handle& job) { return !job->KeepWaiting(); });
}
