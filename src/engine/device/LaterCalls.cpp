/*
 * Keeps calls in a list and runs the due ones when the App raises OnInput. RunDue takes them out
 * of the list before the first one runs, so a call may add others, which wait for a later frame.
 */
#include "engine/device/LaterCalls.h"

#include "engine/core/App.h"

LaterCalls::LaterCalls() { App::Get().OnInput.Add(this, &LaterCalls::RunDue); }

LaterCalls::~LaterCalls()
{
    if (App::IsRunning())
        App::Get().OnInput.Remove(this, &LaterCalls::RunDue);
}

void LaterCalls::Add(std::function<void()> call, double seconds)
{
    _waiting.push_back({ std::move(call), Clock::UnscaledTime() + seconds, App::Get().FrameNumber() });
}

void LaterCalls::RunDue()
{
    // With 0 seconds the time has come at once, so the frame number alone holds the call back.
    const auto isWaiting = [frame = App::Get().FrameNumber(), now = Clock::UnscaledTime()](
                               const Waiting& one) { return one.Frame == frame || one.Time > now; };
    const auto firstDue = std::stable_partition(_waiting.begin(), _waiting.end(), isWaiting);
    const std::vector<Waiting> due(std::move_iterator(firstDue), std::move_iterator(_waiting.end()));
    _waiting.erase(firstDue, _waiting.end());

    const Ref<LaterCalls> self(this); // a call may end its service
    // The list is local, so it outlasts this object if a call deletes it.
    for (const Waiting& one : due) {
        if (!self)
            return;
        try {
            one.Call();
        } catch (...) {
            ReportCurrentException();
        }
    }
}
