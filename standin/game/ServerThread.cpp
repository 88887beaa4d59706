/*
 * Runs pieces of work one by one on a single thread, in the order in which they fall due. After
 * queues a piece under the lock and wakes Run, which takes out the earliest, runs it unlocked and
 * looks again. Call waits for its piece to end, and IsBusy tells whoever steps time whether
 * something is still to come.
 */
#include "standin/game/ServerThread.h"

#include <algorithm>
#include <future>
#include <utility>

#include "engine/basics/Log.h"
#include "engine/core/Clock.h"
#include "engine/net/IoThreads.h"

ServerThread::ServerThread()
    : _lastRead(Clock::RealTime())
    , _thread([this] { Run(); })
{
}

void ServerThread::After(double seconds, std::function<void()> work)
{
    const std::lock_guard lock(_mutex);
    _work.emplace(Now() + seconds, std::move(work));
    _changed.notify_all();
}

double ServerThread::Time()
{
    const std::lock_guard lock(_mutex);
    return Now();
}

void ServerThread::Call(const std::function<void()>& work)
{
    // A piece that waited here for another on its own thread would wait for ever.
    if (std::this_thread::get_id() == _thread.get_id())
        return work();
    std::packaged_task<void()> task(work);
    Post([&task] { task(); });
    // Also throws to the caller what the work threw; the task keeps it from the catch in Run.
    task.get_future().get();
}

void ServerThread::Stop()
{
    {
        const std::lock_guard lock(_mutex);
        _isStopping = true;
    }
    _changed.notify_all();
    if (_thread.joinable())
        _thread.join();
}

bool ServerThread::IsBusy()
{
    const auto isWorking = [this] {
        const std::lock_guard lock(_mutex);
        _changed.notify_all(); // time may have moved
        return _isWorking || IsWorkDue();
    };
    const auto done = [this] {
        const std::lock_guard lock(_mutex);
        return _done;
    };
    // Work may come from the wire and go back there between two looks.
    const uint64_t before = done();
    return isWorking() || IoThreads::IsBusy() || isWorking() || done() != before;
}

// A new app's clock begins anew; the time here goes on.
double ServerThread::Now()
{
    // Needs _mutex held. A clock that jumps back adds nothing: after a reading of 50, one of 2
    // leaves _now as it is, and a 3 then adds 1.
    const double time = Clock::RealTime();
    _now += std::max(0.0, time - std::exchange(_lastRead, time));
    return _now;
}

bool ServerThread::IsWorkDue() { return !_work.empty() && _work.begin()->first <= Now(); }

void ServerThread::Run()
{
    std::unique_lock lock(_mutex);
    while (!_isStopping) {
        if (_work.empty()) {
            _changed.wait(lock);
        } else if (!IsWorkDue()) {
            _changed.wait_for(lock, std::chrono::duration<double>(_work.begin()->first - _now));
        } else {
            auto work = _work.extract(_work.begin());
            // Set under the same lock that took the piece out, so IsBusy can't find it neither
            // waiting nor at work.
            _isWorking = true;
            lock.unlock();
            try {
                work.mapped()();
            } catch (...) {
                EngineLog::Report(std::current_exception());
            }
            work = {}; // what it holds may lock
            lock.lock();
            _isWorking = false;
            ++_done;
        }
    }
}
