#include "base/WWWRequest.h"
#include "engine/core/App.h"
#include <algorithm>
#include <stdexcept>

const WebRequest& WWWRequest::Valid() const
{
    if (!www)
        throw std::logic_error("[WWWRequester] WWW instance have been already disposed");
    return *www;
}

Routine WWWRequest::WaitForDone(std::shared_ptr<WWWRequest> request, float timeout)
{
    // This frame may be the long one after a pause, which the request has not seen.
    float elapsedTime = std::min(Clock::UnscaledDelta(), float(App::kFrame));
    for (; request->IsValid() && !request->IsDone(); elapsedTime += Clock::UnscaledDelta()) {
        if (elapsedTime > timeout) {
            request->isTimeout = true;
            request->Dispose();
            co_return;
        }
        co_await NextFrame();
    }
}
