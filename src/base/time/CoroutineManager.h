#pragma once
#include <memory>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "base/time/CoroutineEx.h"

// Runs routines for callers that are no components themselves. Lives for the whole run.
class CoroutineManager : public SingletonComponent<CoroutineManager> {
public:
    using Handle = std::shared_ptr<CoroutineEx>;

    // The first step runs inside this call. None when that was the last, or without a routine; finish has run then.
    Handle start(Routine routine, Callback finish = {});
    // Silent: finish is not called.
    void stop(const Handle& handle);
    void stopAll();
    void pause(const Handle& handle, bool paused) { handle->paused = paused; }
    // All remaining steps and finish, inside this call.
    void forceFinish(const Handle& handle);

private:
    void OnFrame() override;

    std::vector<Handle> _jobs; // in the order of their start
};
