#pragma once
#include <future>
#include <memory>

#include "engine/core/Routine.h"
#include "engine/core/Workers.h"

// Work that another thread does. A routine can wait for it; FinishNow blocks until it is done.
//
//   const auto sum = std::make_shared<WorkerTask<std::string>>([path] { return Md5(Files::ReadAll(path)); });
//   co_await sum;
//   Show(sum->Result());
template <class T> class WorkerTask final : public CustomWait {
public:
    explicit WorkerTask(std::function<T()> work)
    {
        const auto task = std::make_shared<std::packaged_task<T()>>(std::move(work));
        _result = task->get_future().share();
        Workers::Do([task] { (*task)(); });
    }

    // Blocks until it is there; throws what the work has thrown.
    decltype(auto) Result() const { return _result.get(); }

    bool KeepWaiting() override { return _result.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }
    bool FinishNow() override
    {
        _result.wait();
        return true;
    }

private:
    std::shared_future<T> _result;
};
