#pragma once
#include <future>
#include <memory>
#include <string>

#include "engine/core/Bundle.h"
#include "engine/core/Routine.h"

// A bundle that another thread opens. A routine can wait for it; FinishNow blocks until it is open.
class BundleRequest final : public CustomWait {
public:
    explicit BundleRequest(const std::string& path);

    bool IsDone() const;
    // None until done, or when the file isn't a whole bundle.
    std::shared_ptr<const Bundle> Result() const { return IsDone() ? _opening.get() : nullptr; }

    bool KeepWaiting() override { return !IsDone(); }
    bool FinishNow() override;

private:
    std::shared_future<std::shared_ptr<const Bundle>> _opening;
};
