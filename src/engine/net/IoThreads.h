#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

class OpenSocket;
namespace asio {
class io_context;
}

// The threads on which socket operations complete. The first socket starts them; they run on in the background.
class IoThreads {
public:
    // Closes what is still open, lets its operations complete and ends the threads: at exit, after the sessions are
    // closed and before the log is. Not from a completion.
    static void Stop();

    // Whether anything is on its way: a connect, a send, bytes or an end that a receiver has not handled yet. For tests
    // that step frames until all is quiet.
    static bool IsBusy();

    // Calls back on one of the threads, unless they end before.
    static void CallAfter(std::chrono::milliseconds delay, std::function<void()> callback);

    static std::shared_ptr<IoThreads> Current();

    IoThreads();
    ~IoThreads();
    asio::io_context& Context() { return *_context; }
    // False when the threads are ending: the socket must be closed at once.
    bool Add(const std::shared_ptr<OpenSocket>& socket);
    void CountCompletion() { ++_completions; }

private:
    struct Timer;

    void Wait(std::chrono::milliseconds delay, std::function<void()> callback);
    std::vector<std::shared_ptr<OpenSocket>> Sockets();
    bool IsAnyBusy();
    void Run();
    void End();

    const std::unique_ptr<asio::io_context> _context;
    std::shared_ptr<void> _work; // keeps the threads waiting while no operation is under way
    std::vector<std::thread> _threads;

    std::mutex _mutex;
    std::vector<std::weak_ptr<OpenSocket>> _sockets;
    std::vector<std::weak_ptr<Timer>> _timers;
    bool _ending = false;
    std::atomic<uint64_t> _completions = 0;
};
