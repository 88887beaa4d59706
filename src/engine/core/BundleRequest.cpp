/*
 * Opens a bundle as a packaged task on a worker; the shared future carries the outcome, even an
 * exception, and lets Result be asked more than once.
 */
#include "engine/core/BundleRequest.h"

#include "engine/core/Workers.h"

BundleRequest::BundleRequest(const std::string& path)
{
    const auto open =
        std::make_shared<std::packaged_task<std::shared_ptr<const Bundle>()>>([path] { return Bundle::Open(path); });
    _opening = open->get_future().share();
    Workers::Do([open] { (*open)(); });
}

bool BundleRequest::IsDone() const { return _opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

bool BundleRequest::FinishNow()
{
    _opening.wait();
    return true;
}
