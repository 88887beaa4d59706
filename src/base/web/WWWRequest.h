#pragma once
#include <memory>

#include "engine/core/Routine.h"
#include "engine/web/WebRequest.h"

// A web request as its callback sees it. One that timed out or was disposed is not valid, and reading it throws.
class WWWRequest {
public:
    explicit WWWRequest(std::unique_ptr<WebRequest> request)
        : www(std::move(request))
    {
    }

    bool IsValid() const { return bool(www); }
    bool isTimeout = false;

    bool IsDone() const { return Valid().IsDone(); }
    bool IsError() const { return IsDone() && !www->Error().empty(); }
    // With the status of a refusal, as "HTTP 404"; empty without an error.
    std::string GetErrorMessage() const { return IsError() ? www->Error() : ""; }
    std::string GetText() const { return std::string(Valid().Text()); }

    void Dispose() { www.reset(); }

private:
    friend class WWWRequester;
    const WebRequest& Valid() const;
    // The request is held until the wait ends.
    static Routine WaitForDone(std::shared_ptr<WWWRequest> request, float timeout);

    std::unique_ptr<WebRequest> www;
};
