#pragma once
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

// Where the servers do all their work, one piece after the other: what runs here needs no locks. Its time is the app's
// when one runs in this process, so tests that step frames step the servers too.
class ServerThread {
public:
    ServerThread();
    ~ServerThread() { Stop(); }

    // From any thread.
    void Post(std::function<void()> work) { After(0, std::move(work)); }
    void After(double seconds, std::function<void()> work);
    // Returns when it is done; at once on this very thread.
    void Call(const std::function<void()>& work);
    double Time(); // seconds
    // What still waits is dropped.
    void Stop();

    // Whether any work is due, or an answer on its way to a client.
    bool IsBusy();

private:
    void Run();
    double Now();
    bool IsWorkDue();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::multimap<double, std::function<void()>> _work; // by the time when it is due
    double _now = 0, _lastRead;
    uint64_t _done = 0;
    bool _isWorking = false, _isStopping = false;
    std::thread _thread;
};
