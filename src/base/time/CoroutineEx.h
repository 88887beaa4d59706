#pragma once
#include "engine/core/Callbacks.h"
#include "engine/core/Routine.h"

// A routine that CoroutineManager runs, as its starter holds it. Other routines can wait for it.
class CoroutineEx : public CustomWait {
public:
    bool paused = false;

    bool KeepWaiting() override { return !_isOver; }
    bool FinishNow() override;

private:
    friend class CoroutineManager;
    CoroutineEx(Routine routine, Callback finish)
        : _routine(std::move(routine))
        , _finish(std::move(finish))
    {
    }
    void Advance();
    void End();

    SteppedRoutine _routine;
    Callback _finish;
    bool _isOver = false;
};
