/*
 * A queue under a mutex: steps come out in the order they were added, and an empty one yields a
 * plain Step.
 */
#include "standin/game/AnswerScript.h"

void AnswerScript::Add(Step step)
{
    const std::lock_guard lock(_mutex);
    _steps.push_back(step);
}

AnswerScript::Step AnswerScript::Next()
{
    const std::lock_guard lock(_mutex);
    if (_steps.empty())
        return {};
    const Step step = _steps.front();
    _steps.pop_front();
    return step;
}
