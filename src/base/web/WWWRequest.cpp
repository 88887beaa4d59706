#include "base/web/WWWRequest.h"

#include <stdexcept>

#include "engine/core/Clock.h"

const WebRequest& WWWRequest::Valid() const
{
    if (!www)
        throw std::logic_error("[WWWRequester] WWW instance have been already disposed");
    return *www;
}

Routine WWWRequest::WaitForDone(std::shared_ptr<WWWRequest> request, float timeout)
{
    // Not from the frame's time: this frame, or the next one, may be the long one after a pause.
    const double begun = Clock::RealTime();
    co_await NextFrame();
    for (; request->IsValid() && !request->IsDone(); co_await NextFrame()) {
        if (Clock::RealTime() - begun > timeout) {
            request->isTimeout = true;
            request->Dispose();
            break;
        }
    }
}
