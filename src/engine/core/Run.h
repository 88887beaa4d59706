#pragma once
#include <vector>

#include "engine/core/Routine.h"

class App;

// One started routine with all that it runs inline.
class Run final : public Entity {
public:
    explicit Run(Routine routine);
    ~Run() override;
    static void* operator new(size_t size) { return RoutineDetail::Allocate(size); }
    static void operator delete(void* memory, size_t size) { RoutineDetail::Free(memory, size); }

    // Goes on until the next wait. The run may be deleted afterwards.
    void Step();
    // The same once its wait is over.
    void StepIfReady(bool endOfFrame);
    // Silent: nothing more runs but destructors, nobody is called back.
    void Stop();
    void RunToEnd();

private:
    friend class App;
    friend class Component;
    friend class SteppedRoutine;
    friend struct RoutineDetail::Frame;

    enum class Wait : uint8_t { None, Frame, EndOfFrame, Time, Custom, Run };

    RoutineDetail::Awaiter Await(Wait wait, bool over);
    bool IsWaitOver(bool endOfFrame) const;
    template <class F> bool Ask(const F& isOver);
    void Resume();
    void End(bool silent);
    void LeaveOwner();

    Routine _root;
    RoutineDetail::Frame* _top; // the innermost routine, resumed next
    Component* _owner = nullptr;
    Run *_previous = nullptr, *_next = nullptr; // of the same owner
    std::vector<Ref<Run>> _waiters;
    CustomWait* _custom = nullptr;
    RoutineHandle _other;
    double _time = 0;
    uint32_t _frameNumber = 0;
    int _index = -1; // place in the app's list
    Wait _wait = Wait::None;
    bool _stepping = false;
    bool _stopped = false;
    bool _byHand = false;
};
