/*
 * Runs one Asio context on a few threads that all sockets share. Current makes the shared instance
 * when there is none, sockets enter themselves through Add, and Stop takes the instance out of its
 * shared place before End shuts it down. The instance's mutex guards both lists and the ending
 * flag. The lists hold weak pointers, so they keep no socket or timer alive.
 */
#include "engine/net/IoThreads.h"

#include <algorithm>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/steady_timer.hpp>
#include <csignal>

#include "engine/basics/Log.h"
#include "engine/net/OpenSocket.h"
#include "engine/net/Resolve.h"

namespace {
constexpr int kThreads = 2; // one link's slow handler does not hold up the other

struct CurrentThreads {
    std::mutex Mutex;
    std::shared_ptr<IoThreads> Threads;
};

// Never destroyed: the threads may outlive the static objects when nobody stops them.
CurrentThreads& Shared()
{
    static auto& shared = *new CurrentThreads;
    return shared;
}

// None when no socket has started them, or when they are ending.
std::shared_ptr<IoThreads> Running()
{
    auto& [mutex, threads] = Shared();
    const std::lock_guard lock(mutex);
    return threads;
}
} // namespace

struct IoThreads::Timer : asio::steady_timer {
    using asio::steady_timer::steady_timer;
};

std::shared_ptr<IoThreads> IoThreads::Current()
{
    auto& [mutex, threads] = Shared();
    const std::lock_guard lock(mutex);
    if (!threads)
        threads = std::make_shared<IoThreads>();
    return threads;
}

void IoThreads::Stop()
{
    // Taken out under the lock but ended outside it: a completion that asks for the running
    // threads needs that lock, and End waits for such completions.
    std::shared_ptr<IoThreads> ending;
    {
        auto& [mutex, threads] = Shared();
        const std::lock_guard lock(mutex);
        ending.swap(threads);
    }
    if (ending)
        ending->End();
}

bool IoThreads::IsBusy()
{
    // Asked first: a look-up counts until its callback has returned, so a socket opened by that
    // callback is already in the list when the count is 0.
    if (IsResolving())
        return true;
    const auto current = Running();
    // Bytes may pass from a socket not yet looked at to one already seen: only a second quiet look is sure.
    return current && (current->IsAnyBusy() || current->IsAnyBusy());
}

void IoThreads::CallAfter(std::chrono::milliseconds delay, std::function<void()> callback)
{
    // Starts no threads: when none are running, the callback is dropped.
    if (const auto current = Running())
        current->Wait(delay, std::move(callback));
}

void IoThreads::Wait(std::chrono::milliseconds delay, std::function<void()> callback)
{
    const std::lock_guard lock(_mutex);
    if (_ending)
        return;
    // The handler holds the only lasting reference, so the timer lives until it fires or is
    // cancelled. Made and listed under the lock, it is either seen by End or refused because of
    // the ending flag.
    const auto timer = std::make_shared<Timer>(*_context, delay);
    std::erase_if(_timers, [](const auto& known) { return known.expired(); });
    _timers.push_back(timer);
    timer->async_wait([timer, callback = std::move(callback)](const std::error_code& error) {
        // A cancelled timer arrives here with an error and does not call back.
        if (!error)
            callback();
    });
}

bool IoThreads::IsAnyBusy()
{
    // A completion during the walk may have started something on a socket already passed, so a
    // changed count makes the answer busy.
    const uint64_t completions = _completions;
    const auto sockets = Sockets();
    return std::any_of(sockets.begin(), sockets.end(), [](const auto& socket) { return socket->IsBusy(); })
        || completions != _completions;
}

IoThreads::IoThreads()
    : _context(std::make_unique<asio::io_context>())
    , _work(std::make_shared<asio::executor_work_guard<asio::io_context::executor_type>>(_context->get_executor()))
{
    signal(SIGPIPE, SIG_IGN); // a peer that is gone is an error of the send, not the end of the process
    for (int i = 0; i < kThreads; ++i)
        _threads.emplace_back([this] { Run(); });
}

IoThreads::~IoThreads() = default;

void IoThreads::Run()
{
    // An exception from a handler leaves run, which may simply be called again. It returns
    // normally when no work is left, and that ends the thread.
    for (;;) {
        try {
            _context->run();
            return;
        } catch (...) {
            EngineLog::Report(std::current_exception());
        }
    }
}

void IoThreads::End()
{
    {
        // From here on Wait refuses timers and Add returns false, so a socket that comes too late
        // for the walk below is closed by its own SetUp.
        const std::lock_guard lock(_mutex);
        _ending = true;
        for (const auto& known : _timers) {
            if (const auto timer = known.lock())
                timer->cancel();
        }
    }
    for (const auto& socket : Sockets())
        socket->Close();
    // Without this run would never return. The threads still complete the operations just aborted
    // before they can be joined.
    _work.reset();
    for (std::thread& thread : _threads)
        thread.join();
}

bool IoThreads::Add(const std::shared_ptr<OpenSocket>& socket)
{
    const std::lock_guard lock(_mutex);
    std::erase_if(_sockets, [](const auto& known) { return known.expired(); });
    _sockets.push_back(socket);
    return !_ending;
}

std::vector<std::shared_ptr<OpenSocket>> IoThreads::Sockets()
{
    // Hands out strong pointers, so that callers can use the sockets after this lock is released.
    const std::lock_guard lock(_mutex);
    std::vector<std::shared_ptr<OpenSocket>> sockets;
    for (const auto& known : _sockets) {
        if (auto socket = known.lock())
            sockets.push_back(std::move(socket));
    }
    return sockets;
}
