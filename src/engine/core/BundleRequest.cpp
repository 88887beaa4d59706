#include "engine/core/BundleRequest.h"

BundleRequest::BundleRequest(const std::string& path)
{
    ++s_running;
    _opening = std::async(std::launch::async, [path] {
        struct Running {
            ~Running() { --s_running; }
        } const running;
        return Bundle::Open(path);
    }).share();
}

bool BundleRequest::IsDone() const { return _opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

bool BundleRequest::FinishNow()
{
    _opening.wait();
    return true;
}
