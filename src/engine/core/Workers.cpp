/*
 * Runs queued work on one to four background threads, started only as the queue outgrows the idle
 * ones. Do counts the work and hands it to one shared Crew, whose threads each take the oldest
 * entry under the mutex and run it unlocked. The count drops after the work has run and been
 * released, so IsBusy covers queued and running work alike.
 */
#include "engine/core/Workers.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace {
std::atomic<int> s_left = 0;

class Crew {
public:
    // Work not yet begun is dropped, while work already running is finished, since join waits for
    // it.
    ~Crew()
    {
        {
            const std::lock_guard lock(_mutex);
            _isOver = true;
            _waiting.clear();
        }
        _changed.notify_all();
        for (std::thread& thread : _threads)
            thread.join();
    }

    void Add(std::function<void()> work)
    {
        {
            const std::lock_guard lock(_mutex);
            _waiting.push_back(std::move(work));
            // A notified thread counts as idle until it holds the lock again, so the queue's
            // length is compared: one idle thread and two entries start a second thread.
            if (_idle < _waiting.size() && _threads.size() < kMost)
                _threads.emplace_back(&Crew::Run, this);
        }
        _changed.notify_one();
    }

private:
    void Run()
    {
        std::unique_lock lock(_mutex);
        for (;;) {
            ++_idle;
            _changed.wait(lock, [this] { return _isOver || !_waiting.empty(); });
            --_idle;
            if (_isOver)
                return;
            std::function<void()> work = std::move(_waiting.front());
            _waiting.pop_front();
            lock.unlock();
            work();
            work = nullptr; // what it holds goes without the lock
            --s_left;
            lock.lock();
        }
    }

    // One processor stays for the frames.
    const size_t kMost = std::clamp<size_t>(std::thread::hardware_concurrency(), 2, 5) - 1;

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _waiting;
    std::vector<std::thread> _threads;
    size_t _idle = 0;
    bool _isOver = false;
};
} // namespace

void Workers::Do(std::function<void()> work)
{
    static Crew crew;
    ++s_left;
    crew.Add(std::move(work));
}

bool Workers::IsBusy() { return s_left > 0; }
