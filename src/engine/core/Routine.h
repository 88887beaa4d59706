#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

#include "engine/core/Entity.h"

class Component;
class Routine;
class Run;

// Tells whether a started routine still runs: it reads as none once that has ended or was stopped.
using RoutineHandle = Ref<Run>;

// Something that a routine can wait for: asked at once, then once a frame from the next frame on.
class CustomWait {
public:
    virtual ~CustomWait() = default;
    virtual bool KeepWaiting() = 0;
    // Blocks until the wait is over; false when it can't be hurried.
    virtual bool FinishNow() { return false; }
};

// What a routine says in a co_await.
struct NextFrame { };
struct EndOfFrame { }; // after this frame was drawn
struct Seconds { // of game time, at least one frame
    float Count;
};

namespace RoutineDetail {
struct Inline;
}

// A stepwise function. It does nothing until it is run: awaited by another routine, started on a component,
// advanced by hand (SteppedRoutine), or driven to its end. Take parameters by value: references may be gone after
// the first wait.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept
        : _frame(std::exchange(other._frame, nullptr))
    {
    }
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine()
    {
        if (_frame)
            _frame.destroy();
    }
    explicit operator bool() const { return bool(_frame); }

    // All remaining steps inside this call. Frame waits pass at once, loads are completed while the caller blocks;
    // a wait that can't be hurried throws.
    static void RunToEnd(Routine routine);

private:
    friend class Run;
    friend struct RoutineDetail::Inline;
    explicit Routine(Frame frame)
        : _frame(frame)
    {
    }
    Frame _frame;
};

// A routine that its holder advances, a step a call.
class SteppedRoutine {
public:
    explicit SteppedRoutine(Routine routine);
    SteppedRoutine(SteppedRoutine&& other) noexcept
        : _run(std::exchange(other._run, nullptr))
    {
    }
    SteppedRoutine& operator=(SteppedRoutine&& other) noexcept
    {
        std::swap(_run, other._run);
        return *this;
    }
    ~SteppedRoutine();

    // Does nothing while the current wait lasts. True when more is to come.
    bool Advance();
    void RunToEnd();

private:
    Run* _run;
};

// --- how a routine reaches its run

namespace RoutineDetail {
void* Allocate(size_t size);
void Free(void* memory, size_t size);

struct Awaiter {
    bool ready;
    bool await_ready() const noexcept { return ready; }
    void await_suspend(Routine::Frame) const noexcept { }
    void await_resume() const noexcept { }
};

struct Inline {
    Routine routine;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Frame caller);
    void await_resume() const;
};

struct Custom : Awaiter {
    std::shared_ptr<CustomWait> held;
};
} // namespace RoutineDetail

struct Routine::promise_type {
    Run* run = nullptr;
    Frame caller;
    std::exception_ptr error;
    Life self; // of the object whose method this is
    bool hasSelf = false;

    promise_type() = default;
    template <class C, class... Args> promise_type(C& object, Args&...)
    {
        if constexpr (std::is_base_of_v<Entity, C>) {
            self = object.GetLife();
            hasSelf = true;
        }
    }

    static void* operator new(size_t size) { return RoutineDetail::Allocate(size); }
    static void operator delete(void* memory, size_t size) { RoutineDetail::Free(memory, size); }

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() { }
    void unhandled_exception() { error = std::current_exception(); }

    RoutineDetail::Inline await_transform(Routine routine) { return { std::move(routine) }; }
    RoutineDetail::Awaiter await_transform(NextFrame);
    RoutineDetail::Awaiter await_transform(EndOfFrame);
    RoutineDetail::Awaiter await_transform(Seconds);
    RoutineDetail::Awaiter await_transform(RoutineHandle other);
    RoutineDetail::Awaiter await_transform(CustomWait& wait);
    template <class T>
    requires std::is_convertible_v<T*, CustomWait*> RoutineDetail::Custom await_transform(std::shared_ptr<T> wait)
    {
        CustomWait& waited = *wait;
        return { await_transform(waited), std::move(wait) };
    }
};
