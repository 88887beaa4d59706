#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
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

template <class T> class RoutineOf;

namespace RoutineDetail {
// What a routine is while it runs, whatever it ends with.
struct Frame;
} // namespace RoutineDetail

// A stepwise function. It does nothing until it is run: awaited by another routine, started on a component,
// advanced by hand (SteppedRoutine), or driven to its end. Take parameters by value: references may be gone after
// the first wait.
class [[nodiscard]] Routine {
public:
    struct promise_type;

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
    ~Routine();
    explicit operator bool() const { return _frame != nullptr; }

    // All remaining steps inside this call. Frame waits pass at once, loads are completed while the caller blocks;
    // a wait that can't be hurried throws.
    static void RunToEnd(Routine routine);

private:
    friend class Run;
    friend struct RoutineDetail::Frame;
    template <class T> friend class RoutineOf;
    explicit Routine(RoutineDetail::Frame& frame)
        : _frame(&frame)
    {
    }
    RoutineDetail::Frame* _frame = nullptr;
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

// A routine that ends with a value, for the one that awaits it:
//
//   const Ref<IPopup> popup = co_await CreatePopup(type);
template <class T> class [[nodiscard]] RoutineOf {
public:
    struct promise_type;

private:
    friend struct RoutineDetail::Frame;
    explicit RoutineOf(promise_type& promise)
        : _routine(promise)
        , _promise(&promise)
    {
    }
    Routine _routine;
    promise_type* _promise;
};

// --- how a routine reaches its run

namespace RoutineDetail {
void* Allocate(size_t size);
void Free(void* memory, size_t size);

struct Awaiter {
    bool ready;
    bool await_ready() const noexcept { return ready; }
    void await_suspend(std::coroutine_handle<>) const noexcept { }
    void await_resume() const noexcept { }
};

struct Custom : Awaiter {
    std::shared_ptr<CustomWait> held;
};

struct Frame {
    // Runs another routine in the place of this one, until it ends.
    struct Inline {
        Routine routine;
        Frame& caller;
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) const;
        void await_resume() const;
    };
    template <class T> struct InlineOf : Inline {
        std::optional<T>& value;
        T await_resume() const
        {
            Inline::await_resume();
            return std::move(*value);
        }
    };

    std::coroutine_handle<> body;
    Run* run = nullptr;
    Frame* caller = nullptr;
    std::exception_ptr error;
    Life self; // of the object whose method this is
    bool hasSelf = false;

    static void* operator new(size_t size) { return Allocate(size); }
    static void operator delete(void* memory, size_t size) { Free(memory, size); }

    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    Inline await_transform(Routine routine) { return { std::move(routine), *this }; }
    template <class T> InlineOf<T> await_transform(RoutineOf<T> routine)
    {
        return { { std::move(routine._routine), *this }, routine._promise->value };
    }
    Awaiter await_transform(NextFrame);
    Awaiter await_transform(EndOfFrame);
    Awaiter await_transform(Seconds);
    Awaiter await_transform(RoutineHandle other);
    Awaiter await_transform(CustomWait& wait);
    template <class T>
    requires std::is_convertible_v<T*, CustomWait*> Custom await_transform(std::shared_ptr<T> wait)
    {
        CustomWait& waited = *wait;
        return { await_transform(waited), std::move(wait) };
    }

protected:
    Frame() = default;
    template <class C> explicit Frame(C& object)
    {
        if constexpr (std::is_base_of_v<Entity, C>) {
            self = object.GetLife();
            hasSelf = true;
        }
    }
};
} // namespace RoutineDetail

struct Routine::promise_type : RoutineDetail::Frame {
    promise_type() = default;
    template <class C, class... Args>
    promise_type(C& object, Args&...)
        : Frame(object)
    {
    }
    Routine get_return_object()
    {
        body = std::coroutine_handle<promise_type>::from_promise(*this);
        return Routine(*this);
    }
    void return_void() { }
};

template <class T> struct RoutineOf<T>::promise_type : RoutineDetail::Frame {
    std::optional<T> value;

    promise_type() = default;
    template <class C, class... Args>
    promise_type(C& object, Args&...)
        : Frame(object)
    {
    }
    RoutineOf get_return_object()
    {
        body = std::coroutine_handle<promise_type>::from_promise(*this);
        return RoutineOf(*this);
    }
    void return_value(T result) { value = std::move(result); }
};

inline Routine::~Routine()
{
    if (_frame)
        _frame->body.destroy();
}
