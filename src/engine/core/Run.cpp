#include "engine/core/Run.h"

#include <stdexcept>

#include "engine/basics/Doing.h"
#include "engine/core/App.h"

#if defined(__SANITIZE_ADDRESS__) || (defined(__has_feature) && __has_feature(address_sanitizer))
static constexpr bool kReuseMemory = false; // it would hide errors from the sanitizer
#else
static constexpr bool kReuseMemory = true;
#endif

static constexpr int kMostHurriedWaits = 10000;

namespace RoutineDetail {

// Lists of free blocks by size, in steps of 64 bytes.
static constexpr size_t kStep = 64, kLargest = 2048;
static struct Block {
    Block* Next;
} * s_free[kLargest / kStep + 1];

void* Allocate(size_t size)
{
    const size_t list = (size + kStep - 1) / kStep;
    if (!kReuseMemory || size > kLargest)
        return ::operator new(size);
    if (Block* block = s_free[list]) {
        s_free[list] = block->Next;
        return block;
    }
    return ::operator new(list* kStep, std::align_val_t(kStep)); // none lies in more cache lines than it must
}

void Free(void* memory, size_t size)
{
    if (!kReuseMemory || size > kLargest) {
        ::operator delete(memory);
        return;
    }
    Block*& first = s_free[(size + kStep - 1) / kStep];
    first = new (memory) Block { first };
}

void Frame::Inline::await_suspend(std::coroutine_handle<>) const
{
    Frame& inner = *routine._frame;
    inner.caller = &caller;
    inner.run = caller.run;
    caller.run->_top = &inner;
}

void Frame::Inline::await_resume() const
{
    if (std::exception_ptr error = routine._frame->error)
        std::rethrow_exception(error);
}
} // namespace RoutineDetail

using RoutineDetail::Awaiter;
using RoutineDetail::Frame;

Awaiter Frame::await_transform(NextFrame)
{
    run->_frameNumber = App::Get().FrameNumber();
    return run->Await(Run::Wait::Frame, false);
}

Awaiter Frame::await_transform(EndOfFrame)
{
    run->_frameNumber = App::Get().FrameEndNumber();
    return run->Await(Run::Wait::EndOfFrame, false);
}

Awaiter Frame::await_transform(Seconds seconds)
{
    run->_frameNumber = App::Get().FrameNumber();
    run->_time = Clock::GameTime() + seconds.Count;
    return run->Await(Run::Wait::Time, false);
}

Awaiter Frame::await_transform(RoutineHandle other)
{
    if (other && !run->_stopped && other.Get() != run)
        other->_waiters.push_back(run);
    run->_other = other;
    return run->Await(Run::Wait::Run, !other);
}

Awaiter Frame::await_transform(CustomWait& wait)
{
    run->_custom = &wait;
    run->_frameNumber = App::Get().FrameNumber();
    return run->Await(Run::Wait::Custom, !run->_stopped && !wait.KeepWaiting());
}

// After a stop every wait is the last, also one that would cost nothing.
Awaiter Run::Await(Wait wait, bool over)
{
    if (over && !_stopped)
        return { true };
    _wait = wait;
    return { false };
}

Run::Run(Routine routine)
    : _root(std::move(routine))
    , _top(_root._frame)
{
    _top->run = this;
}

Run::~Run()
{
    if (_index >= 0)
        App::Get()._runs[_index] = nullptr;
}

bool Run::IsWaitOver(bool endOfFrame) const
{
    const App& app = App::Get();
    switch (_wait) {
    case Wait::None:
        return !endOfFrame;
    case Wait::Frame:
        return !endOfFrame && _frameNumber != app._frame;
    case Wait::EndOfFrame:
        return endOfFrame && _frameNumber != app._frameEnd;
    case Wait::Time:
        return !endOfFrame && _frameNumber != app._frame && Clock::GameTime() >= _time;
    case Wait::Custom:
        return !endOfFrame && _frameNumber != app._frame && !_custom->KeepWaiting();
    case Wait::Run:
        // A run in the app's list is resumed by the other's end.
        return !endOfFrame && _byHand && !_other;
    }
    return false;
}

// What a routine waits for lies in its own frame, and may stop the routine: the frame stays until the answer is there.
// A question that fails is over, and its error is the routine's.
template <class F> bool Run::Ask(const F& isOver)
{
    bool answer = true;
    _stepping = true;
    try {
        answer = isOver();
    } catch (...) {
        _top->error = std::current_exception();
    }
    _stepping = false;
    if (!_stopped)
        return answer;
    End(true);
    return false;
}

void Run::StepIfReady(bool endOfFrame)
{
    if (Ask([&] { return IsWaitOver(endOfFrame); }))
        Step();
}

void Run::Step()
{
    const Doing doing("routine of", [this] { return _owner ? _owner->Type().ShortName() : std::string_view(); });
    App& app = App::Get();
    ++app._stepDepth;
    Resume();
    if (--app._stepDepth == 0 && !app._ready.empty())
        app.ResumeReady();
}

// Thrown, as the log knows only then where it comes from.
static std::exception_ptr OwnerIsGone()
{
    try {
        throw std::runtime_error("the object of a running routine was destroyed");
    } catch (...) {
        return std::current_exception();
    }
}

// Runs the innermost routine; one that it awaits becomes the innermost, and its end goes on with the caller.
void Run::Resume()
{
    _stepping = true;
    _wait = Wait::None;
    for (;;) {
        Frame& frame = *_top;
        if (!frame.error && frame.hasSelf && !Entity::IsAlive(frame.self))
            frame.error = OwnerIsGone();
        if (frame.error) {
            if (!frame.caller)
                break;
            _top = frame.caller;
            continue;
        }
        frame.body.resume();
        if (_top != &frame) {
            if (_stopped)
                break;
            continue;
        }
        if (!frame.body.done())
            break;
        if (!frame.caller || _stopped)
            break;
        _top = frame.caller;
    }
    _stepping = false;

    const bool ended = _top->body.done() || (_top == _root._frame && _top->error);
    if (_stopped || ended) {
        if (_top->error) {
            try {
                std::rethrow_exception(_top->error);
            } catch (...) {
                ReportCurrentException();
            }
        }
        End(_stopped);
        return;
    }
    if (_index < 0 && !_byHand) {
        App& app = App::Get();
        _index = int(app._runs.size());
        app._runs.push_back(this);
    }
}

void Run::Stop()
{
    if (std::exchange(_stopped, true))
        return;
    LeaveOwner();
    // From inside its own step it ends at the next wait.
    if (!_stepping)
        End(true);
}

void Run::End(bool silent)
{
    _stopped = true;
    LeaveOwner();
    if (!silent && !_waiters.empty()) {
        App& app = App::Get();
        app._ready.insert(app._ready.end(), _waiters.begin(), _waiters.end());
    }
    if (!_byHand)
        delete this;
}

void Run::LeaveOwner()
{
    if (!_owner)
        return;
    (_previous ? _previous->_next : _owner->_routines) = _next;
    if (_next)
        _next->_previous = _previous;
    _owner = nullptr;
    _previous = _next = nullptr;
}

void Run::RunToEnd()
{
    const RoutineHandle self = this;
    for (int waits = 0; self && !_stopped; ++waits) {
        if (_wait == Wait::Time || waits == kMostHurriedWaits)
            throw std::runtime_error("a routine waits for something that can't be hurried");
        if (_wait == Wait::Custom && !Ask([this] { return !_custom->KeepWaiting() || _custom->FinishNow(); }))
            continue;
        if (_wait == Wait::Run && _other)
            _other->RunToEnd();
        else
            Step();
    }
}

void Routine::RunToEnd(Routine routine)
{
    SteppedRoutine stepped(std::move(routine));
    stepped.RunToEnd();
}

SteppedRoutine::SteppedRoutine(Routine routine)
    : _run(new Run(std::move(routine)))
{
    _run->_byHand = true;
}

SteppedRoutine::~SteppedRoutine()
{
    if (_run && _run->_stepping) {
        // Let go from inside its own step: it ends by itself at the next wait.
        _run->_byHand = false;
        _run->Stop();
    } else {
        delete _run;
    }
}

bool SteppedRoutine::Advance()
{
    Run* run = _run;
    const RoutineHandle alive = run;
    if (!run->_stopped)
        run->StepIfReady(false);
    return alive && !run->_stopped;
}

void SteppedRoutine::RunToEnd() { _run->RunToEnd(); }
