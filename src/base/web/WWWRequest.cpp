/*
 * Waits for an answer and disposes a request that got none in time.
 */
#include "base/web/WWWRequest.h"

#include <stdexcept>

#include "base/time/TimerOld.h"

const WebRequest& WWWRequest::Valid() const
{
    if (!www)
        throw std::logic_error("[WWWRequester] WWW instance have been already disposed");
    return *www;
}

Routine WWWRequest::WaitForDone(std::shared_ptr<WWWRequest> request, float timeout)
{
    const auto isOver = [request] { return !request->IsValid() || request->IsDone(); };
    co_await NextFrame(); // no answer comes inside the call
    co_await TimerOld::WaitForFinish(isOver, TimeFuncType::RealTime, timeout);
    // Asked again, since the wait doesn't tell why it ended. A request disposed meanwhile counts
    // as over, not as timed out.
    if (isOver())
        co_return;
    request->isTimeout = true;
    request->Dispose();
}
