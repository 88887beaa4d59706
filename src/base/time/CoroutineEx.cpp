/*
 * Steps or drains a routine; whichever ends it marks it over before running the finish callback.
 */
#include "base/time/CoroutineEx.h"

void CoroutineEx::Advance()
{
    if (!_isOver && !_routine.Advance())
        End();
}

bool CoroutineEx::FinishNow()
{
    if (!_isOver) {
        _routine.RunToEnd();
        End();
    }
    return true;
}

void CoroutineEx::End()
{
    _isOver = true;
    std::exchange(_finish, {})();
}
