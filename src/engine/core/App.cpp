/*
 * Moves the program's objects through frames. RunFrame and StepFrame differ in where the time
 * comes from; both build the scenes asked for, raise the frame number, set the clock and hand over
 * to Frame. Components pass from _toStart to _frames once OnStarted was called, and routines stand
 * in _runs. Places in these two lists may become null and are closed after a walk. Destroyed
 * objects wait in the doomed lists until CarryOutDestructions. Shutdown is reached from a frame, a
 * pause or the destructor, and does its work once.
 */
#include "engine/core/App.h"

#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/basics/Doing.h"
#include "engine/basics/Log.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/core/Run.h"
#include "engine/core/Workers.h"

App* App::s_app = nullptr;
uint64_t App::s_changes = 0;

namespace {
std::mutex s_postedLock;
std::vector<std::function<void()>> s_posted;

// How long a test waits for what is under way, in real time.
constexpr auto kLongestWire = std::chrono::seconds(2);

template <class F> void Guard(const F& call)
{
    try {
        call();
    } catch (...) {
        ReportCurrentException();
    }
}
} // namespace

App::App()
{
    if (s_app)
        throw std::logic_error("an App runs already");
    s_app = this;
    Clock::Reset();
    const std::lock_guard lock(s_postedLock);
    // Calls left from an earlier App, or posted before there was one, are dropped.
    s_posted.clear();
}

App::~App()
{
    // Runs while s_app still stands, since hooks may ask for App::Get.
    Shutdown();
    s_app = nullptr;
}

void App::ThrowNoApp() { throw std::logic_error("no App runs"); }

void App::PostToMain(std::function<void()> call)
{
    const std::lock_guard lock(s_postedLock);
    s_posted.push_back(std::move(call));
}

void App::RunPosted()
{
    // The calls are moved out and run without the lock, so one of them may post again; the new one
    // waits for the next round. Under the lock it could block forever, as this mutex can't be
    // taken twice by one thread.
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(s_postedLock);
        if (s_posted.empty())
            return;
        posted.swap(s_posted);
    }
    const Doing doing("posted calls");
    for (const auto& call : posted)
        Guard(call);
}

void App::RunFrame()
{
    if (IsStill())
        return;
    const Doing doing("frame");
    BuildScenes();
    ++_frame;
    Clock::Begin(Clock::RealTime());
    Frame();
}

void App::StepFrame(double seconds)
{
    if (_quit)
        return;
    if (_stepTime < 0)
        _stepTime = Clock::UnscaledTime(); // the same steps give the same times
    // Starting at an unscaled time of 2.0, steps of 0.5 give 2.5, then 3.0. During a pause the
    // clock moves as well, but no frame runs.
    _stepTime += seconds;
    Clock::SetManual(_stepTime);
    if (IsStill())
        return;
    const Doing doing("frame");
    BuildScenes();
    ++_frame;
    Clock::Begin(_stepTime);
    Frame();
}

// In the background no frames run, but the app can be ended.
bool App::IsStill()
{
    if (_paused && _quitAsked)
        Shutdown();
    return _paused || _quit;
}

void App::AddPending(std::function<bool()> question)
{
    using Function = bool (*)();
    // Only plain function pointers can be compared. For a lambda, target gives null, so it is
    // added each time.
    const Function* const function = question.target<Function>();
    const auto isKnown = [function](const std::function<bool()>& other) {
        const Function* const known = other.target<Function>();
        return function && known && *function == *known;
    };
    if (std::none_of(_pending.begin(), _pending.end(), isKnown))
        _pending.push_back(std::move(question));
}

bool App::IsAnythingPending()
{
    return Workers::IsBusy()
        || std::any_of(_pending.begin(), _pending.end(), [](const auto& question) { return question(); });
}

void App::Step(double seconds)
{
    // A frame is about 0.0286 s, so Step(0.1) runs three and keeps about 0.0143 s. The tolerance
    // counts a rest that rounding left just short of a frame as a whole one.
    for (_stepRest += seconds; _stepRest >= kFrame - 1e-9 && !_quit; _stepRest -= kFrame) {
        const auto limit = std::chrono::steady_clock::now() + kLongestWire;
        while (IsAnythingPending() && std::chrono::steady_clock::now() < limit)
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        StepFrame(kFrame);
    }
}

bool App::StepUntil(const std::function<bool()>& condition, double limit)
{
    // The condition is tested before the time, so one that comes true in the last frame still
    // counts. Even a limit of 0 allows one step.
    for (double time = 0; !condition(); time += kFrame) {
        if (time > limit || _quit)
            return false;
        Step(kFrame);
    }
    return true;
}

void App::Frame()
{
    RunPosted();
    OnInput();
    StartComponents();
    OnAnimate();
    RunFrames();
    RunRoutines(false);
    CarryOutDestructions();
    OnLayout();
    OnDraw();
    ++_frameEnd;
    RunRoutines(true);
    CarryOutDestructions();
    // After the destructions, so that assets held only by what was freed there can go in this same
    // frame.
    Assets.CarryOutUnloading();
    if (_quitAsked)
        Shutdown();
}

void App::BuildScenes()
{
    for (size_t i = 0; i < _scenes.size(); ++i) {
        // A copy, and a loop by index: building may call LoadScene, which can move the list's
        // memory. A scene added that way is built in this same pass.
        const std::string name = _scenes[i];
        const auto scene = AssetCast<ObjectTemplate>(Assets.FindScene(name));
        if (!scene) {
            EngineLog::Error("There is no scene \"" + name + "\"");
            continue;
        }
        // Set before the objects are made, so their hooks already measure from this scene.
        _sceneTime = Clock::RealTime();
        Guard([&] { scene->InstantiateScene(); });
    }
    _scenes.clear();
}

void App::LoadScene(std::string name) { _scenes.push_back(std::move(name)); }

double App::SecondsSinceSceneLoad() const { return Clock::UnscaledTime() - _sceneTime; }

void App::StartComponents()
{
    // Components that join during the hooks lie past count and wait for the next frame. Kept ones
    // move to the front, and the erase closes the space between them and the newcomers.
    const size_t count = _toStart.size();
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        Component* component = _toStart[i];
        if (component->_gone || !component->_on) {
            // Enabling it enters it again.
            component->_waitsForStart = false;
            continue;
        }
        if (component->_born == _frame) {
            _toStart[kept++] = component;
            continue;
        }
        component->_waitsForStart = false;
        // Set before the hook, so a component whose OnStarted throws still counts as started and
        // gets its frames.
        component->_started = true;
        const Doing doing("starts", [&] { return component->Type().ShortName(); });
        Guard([&] { component->OnStarted(); });
        // The hook may have turned it off. One that already has a place must not get a second, or
        // OnFrame would run twice.
        if (component->_on && component->_frameIndex < 0) {
            component->_frameIndex = int(_frames.size());
            _frames.push_back(component);
        }
    }
    _toStart.erase(_toStart.begin() + kept, _toStart.begin() + count);
}

void App::RunFrames()
{
    const Doing doing("frames of components");
    const size_t count = _frames.size();
    for (size_t i = 0; i < count; ++i) {
        // One try spans many components: when the one at 3 throws, it is reported, the outer loop
        // moves on to 4 and the inner loop resumes there.
        try {
            for (; i < count; ++i) {
                if (Component* component = _frames[i])
                    component->OnFrame();
            }
        } catch (...) {
            ReportCurrentException();
        }
    }
    // Closed only after the walk, as moving entries during it would skip some. Each component's
    // index must follow its new place.
    if (!std::exchange(_framesHaveGaps, false))
        return;
    size_t kept = 0;
    for (Component* component : _frames) {
        if (component) {
            component->_frameIndex = int(kept);
            _frames[kept++] = component;
        }
    }
    _frames.resize(kept);
}

void App::RunRoutines(bool endOfFrame)
{
    // Routines that join during this pass are not stepped in it.
    const size_t count = _runs.size();
    for (size_t i = 0; i < count; ++i) {
        if (_runs[i])
            _runs[i]->StepIfReady(endOfFrame);
    }
    size_t kept = 0;
    for (Run* run : _runs) {
        if (run) {
            run->_index = int(kept);
            _runs[kept++] = run;
        }
    }
    _runs.resize(kept);
}

void App::ResumeReady()
{
    for (size_t i = 0; i < _ready.size(); ++i) {
        Run* run = _ready[i].Get();
        // Checked again at its turn, because a routine resumed before it may have ended it or
        // changed what it waits for.
        if (run && !run->_byHand && !run->_stepping && run->_wait == Run::Wait::Run && !run->_other) {
            ++_stepDepth; // what ends meanwhile joins this list
            run->Resume();
            --_stepDepth;
        }
    }
    _ready.clear();
}

// Hooks run until they bring nothing new; only then anything is freed, the topmost objects first.
void App::CarryOutDestructions()
{
    const Doing doing("destructions");
    // What a destructor has destroyed may have gone with its owner.
    std::erase(_doomed, nullptr);
    std::erase(_doomedComponents, nullptr);
    if (_doomed.empty() && _doomedComponents.empty())
        return;
    const auto bury = [](auto&& self, SceneObject& object) -> bool {
        bool any = false;
        for (size_t i = 0; i < object._components.size(); ++i)
            any |= object._components[i]->Bury();
        for (size_t i = 0; i < object._children.size(); ++i)
            any |= self(self, *object._children[i]);
        return any;
    };
    // What has had its turn may be given more meanwhile.
    for (bool any = true; any;) {
        any = false;
        for (size_t i = 0; i < _doomed.size(); ++i)
            any |= bury(bury, *_doomed[i]);
        for (size_t i = 0; i < _doomedComponents.size(); ++i)
            any |= _doomedComponents[i]->Bury();
    }

    // Taken out first: what the destructors destroy goes into the fresh list and waits for the
    // next call.
    const std::vector<Ref<SceneObject>> doomed = std::exchange(_doomed, {});
    // These are plain pointers, which would dangle after the deletes below.
    std::erase_if(_toStart, [](Component* component) { return component->_gone; });
    for (const Ref<Component>& component : std::exchange(_doomedComponents, {})) {
        std::erase(component->_object->_components, component.Get());
        delete component.Get();
    }
    const auto isTopmost = [](const SceneObject& object) {
        for (const SceneObject* above = object._parent; above; above = above->_parent) {
            if (above->_doomed)
                return false;
        }
        return true;
    };
    // Found before any object in it is deleted, since the test walks up the parents. If A and its
    // child B are both doomed, only A enters the list.
    std::vector<Ref<SceneObject>> topmost;
    for (const Ref<SceneObject>& object : doomed) {
        if (isTopmost(*object))
            topmost.push_back(object);
    }
    for (const Ref<SceneObject>& object : topmost) {
        if (!object)
            continue;
        std::erase(object->_parent ? object->_parent->_children : _roots, object.Get());
        delete object.Get();
    }
}

template <class F> void App::ForEachComponent(const F& call)
{
    // Collected first, because a hook may add or destroy objects during the walk. Newcomers are
    // not called.
    std::vector<Ref<Component>> all;
    const auto add = [&](auto&& self, SceneObject& object) -> void {
        all.insert(all.end(), object._components.begin(), object._components.end());
        for (SceneObject* child : object._children)
            self(self, *child);
    };
    for (SceneObject* root : _roots)
        add(add, *root);
    for (const Ref<Component>& component : all) {
        if (component && component->_created && !component->_gone)
            Guard([&] { call(*component); });
    }
}

void App::SetFocus(bool focused)
{
    if (std::exchange(_focused, focused) != focused)
        ForEachComponent([&](Component& component) { component.OnAppFocus(focused); });
}

void App::SetPaused(bool paused)
{
    if (std::exchange(_paused, paused) != paused)
        ForEachComponent([&](Component& component) { component.OnAppPause(paused); });
}

void App::Shutdown()
{
    // Set first, so that a second call, even from a hook below, returns at once.
    if (std::exchange(_quit, true))
        return;
    RunPosted();
    ForEachComponent([](Component& component) { component.OnAppQuit(); });
    // Hooks may still make objects; they go, too.
    while (!_roots.empty()) {
        for (size_t i = 0; i < _roots.size(); ++i)
            _roots[i]->Destroy();
        CarryOutDestructions();
    }
    _over = true;
    OnEnd();
}

SceneObject* App::FindObject(std::string_view path) const
{
    if (path.starts_with('/'))
        path.remove_prefix(1);
    const size_t slash = path.find('/');
    for (SceneObject* root : _roots) {
        if (root->IsDestroyed() || root->Name() != path.substr(0, slash))
            continue;
        if (slash == std::string_view::npos)
            return root;
        // Several roots can share a name, so the search goes on until one has the rest of the
        // path. "/Loading/UI Root" asks the root "Loading" for "UI Root".
        if (SceneObject* found = root->Find(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

App::Counts App::CountLiving() const
{
    Counts counts {};
    const auto count = [&](auto&& self, const SceneObject& object) -> void {
        // What is destroyed but not yet freed still counts.
        ++counts.Objects;
        counts.Components += int(object.Components().size());
        for (const SceneObject* child : object.Children())
            self(self, *child);
    };
    for (const SceneObject* root : _roots)
        count(count, *root);
    counts.Routines = int(std::count_if(_runs.begin(), _runs.end(), [](const Run* run) { return run != nullptr; }));
    counts.Assets = int(Assets.Loaded().size());
    return counts;
}
