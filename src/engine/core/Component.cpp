/*
 * Leads a component through creation, switching on and off, and destruction. Flags hold what is
 * wanted, and Settle calls hooks until they have been told the same. The app keeps lists of
 * components to start, to call in frames and to destroy; running routines hang in a linked list on
 * their component. What a hook throws here is reported, and the component's life goes on.
 */
#include "engine/core/Component.h"

#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/core/Run.h"

bool Component::IsActiveAndEnabled() const { return _enabled && _object->IsActiveInScene(); }

SceneObject* Component::FindPart(std::string_view path) const { return _object->FindPart(path); }

void Component::SetEnabled(bool enabled)
{
    if (_enabled == enabled)
        return;
    _enabled = enabled;
    App::Changed();
    Settle();
}

void Component::Settle()
{
    // While OnCreated runs, its own changes wait until it is through.
    if (_gone || _creating)
        return;
    App& app = App::Get();
    if (!_created) {
        if (!_object->_activeInScene)
            return;
        _created = _creating = true;
        _born = app._frame;
        try {
            OnCreated();
        } catch (...) {
            ReportCurrentException();
        }
        _creating = false;
    }
    // A hook may switch the component again. As _on flips before the hook is called, the nested
    // Settle sees the true state and the loop then finds nothing left to do.
    while (!_gone && _on != (_enabled && _object->_activeInScene)) {
        _on = !_on;
        if (_on && !_started && !_waitsForStart) {
            _waitsForStart = true;
            app._toStart.push_back(this);
        }
        // On the first switching on, _started is still false, so the component only waits for its
        // start and gets no frame calls yet.
        if (_on && _started && _frameIndex < 0) {
            _frameIndex = int(app._frames.size());
            app._frames.push_back(this);
        }
        if (!_on)
            TakeOffFrames();
        try {
            _on ? OnEnabled() : OnDisabled();
        } catch (...) {
            ReportCurrentException();
        }
    }
}

void Component::TakeOffFrames()
{
    if (_frameIndex >= 0) {
        // The place is emptied and not erased, since other components hold indices into this list.
        App::Get()._frames[_frameIndex] = nullptr;
        App::Get()._framesHaveGaps = true;
    }
    _frameIndex = -1;
}

// Nobody overrides it: no need to call it again.
void Component::OnFrame() { TakeOffFrames(); }

void Component::Destroy()
{
    if (_destroyed)
        return;
    _destroyed = true;
    App::Changed();
    App::Get()._doomedComponents.push_back(this);
}

// The last hooks; false when they have run already. Nothing can switch the component on again.
bool Component::Bury()
{
    // Set before the hooks run: from here on Settle returns at once and StartRoutine refuses.
    if (std::exchange(_gone, true))
        return false;
    TakeOffFrames();
    StopAllRoutines();
    try {
        if (std::exchange(_on, false))
            OnDisabled();
    } catch (...) {
        ReportCurrentException();
    }
    try {
        if (_created)
            OnDestroyed();
    } catch (...) {
        ReportCurrentException();
    }
    StopAllRoutines();
    return true;
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (!routine)
        return {};
    if (_gone || !_object->_activeInScene) {
        EngineLog::Warn("A routine was not started: " + _object->Path() + " is not active");
        return {};
    }
    Run* run = new Run(std::move(routine));
    run->_owner = this;
    run->_next = _routines;
    if (_routines)
        _routines->_previous = run;
    _routines = run;
    // The run is already linked, so StopAllRoutines finds it even from within its first step. That
    // step may also end the routine, so the handle is taken before it.
    const RoutineHandle handle = run;
    run->Step();
    return handle;
}

void Component::StopRoutine(const RoutineHandle& routine)
{
    if (Run* run = routine.Get())
        run->Stop();
}

void Component::StopAllRoutines()
{
    // What a stopped routine's destructors start meanwhile lives; so the list is taken down first.
    std::vector<Ref<Run>> runs;
    for (Run* run = _routines; run; run = run->_next)
        runs.push_back(run);
    for (const Ref<Run>& run : runs)
        StopRoutine(run);
}

void StartRoutineOn(Component& owner, Routine routine) { owner.StartRoutine(std::move(routine)); }
