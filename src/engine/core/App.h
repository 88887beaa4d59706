#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/AssetLibrary.h"
#include "engine/core/Callbacks.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"

class ObjectTemplate;

// The running program: all objects, and the frame in which they live. One at a time; its end destroys everything.
//
// A frame: 1 scenes asked for are built, then clocks and posted calls; 2 input; 3 OnStarted; 4 tweens; 5 OnFrame;
// 6 routines; 7 destructions; 8 layout and drawing; 9 end-of-frame waits; 10 destructions again, unloading.
class App {
public:
    App();
    ~App();
    App(const App&) = delete;
    static App& Get()
    {
        if (!s_app) [[unlikely]]
            ThrowNoApp();
        return *s_app;
    }
    static bool IsRunning() { return s_app != nullptr; }

    Types ComponentTypes;
    AssetLibrary Assets;

    // --- the steps that the view fills; what is to be drawn is settled in OnLayout
    Event<> OnInput, OnAnimate, OnLayout, OnDraw;
    // When App ends, after every object is gone.
    Event<> OnEnd;

    // --- frames
    // One frame at the machine's time.
    void RunFrame();
    // One frame, this much later; from then on real time follows the steps.
    void StepFrame(double seconds = kFrame);
    // As many frames as fit; the rest is kept for the next call. Before each, whatever is under way arrives.
    void Step(double seconds);
    // False when the condition did not hold within this time.
    bool StepUntil(const std::function<bool()>& condition, double limit = 30);
    // Asked before each frame of Step: is there something on its way that has not arrived? A plain function is asked
    // once, however often it is added.
    void AddPending(std::function<bool()> question);
    static constexpr double kFrame = 1.0 / 35;
    uint32_t FrameNumber() const { return _frame; }
    uint32_t FrameEndNumber() const { return _frameEnd; }

    // Runs at the head of the next frame. From any thread.
    static void PostToMain(std::function<void()> call);

    // --- the host's events
    void SetFocus(bool focused);
    void SetPaused(bool paused);
    bool IsPaused() const { return _paused; }
    // The frame ends, posted calls run once more, then OnAppQuit.
    void Quit() { _quitAsked = true; }
    bool HasQuit() const { return _quit; }
    // Every object is gone, and none may be made any more.
    bool IsOver() const { return _over; }
    // For a window of the system that holds up the frame loop: while this lives, time stands still too. Otherwise
    // whatever the app waits for would be too late afterwards.
    struct Standstill {
        Standstill() { Clock::Hold(); }
        ~Standstill() { Clock::GoOn(); }
        Standstill(const Standstill&) = delete;
    };

    // --- scenes and objects
    // In addition to what is there; its objects are found in the next frame's routine phase.
    void LoadScene(std::string name);
    double SecondsSinceSceneLoad() const;
    const std::vector<SceneObject*>& Roots() const { return _roots; }
    // By its path from the top, as "/Loading/UI Root/version"; inactive ones too.
    SceneObject* FindObject(std::string_view path) const;
    // On active objects, in a stable order.
    template <class T> T* FindComponent() const
    {
        for (SceneObject* root : _roots) {
            if (T* found = root->GetComponentBelow<T>())
                return found;
        }
        return nullptr;
    }
    template <class T> std::vector<T*> FindComponents(bool withInactive = false) const
    {
        std::vector<T*> found;
        for (SceneObject* root : _roots) {
            for (T* one : root->GetComponentsBelow<T>(withInactive))
                found.push_back(one);
        }
        return found;
    }

    // Raised by every change that can be seen: an unchanged number means an unchanged picture.
    static void Changed() { ++s_changes; }
    static uint64_t Changes() { return s_changes; }

    struct Counts {
        int Objects, Components, Routines, Assets;
        bool operator==(const Counts&) const = default;
    };
    Counts CountLiving() const;

private:
    friend class Component;
    friend class Run;
    friend class SceneObject;
    friend class ObjectTemplate;

    [[noreturn]] static void ThrowNoApp();
    bool IsStill();
    bool IsAnythingPending();
    void Frame();
    void BuildScenes();
    void RunPosted();
    void StartComponents();
    void RunFrames();
    void RunRoutines(bool endOfFrame);
    void ResumeReady();
    void CarryOutDestructions();
    void Shutdown();
    template <class F> void ForEachComponent(const F& call);

    static App* s_app;
    static uint64_t s_changes;

    std::vector<SceneObject*> _roots;
    std::vector<Component*> _toStart;
    std::vector<Component*> _frames; // gaps are closed after each frame
    std::vector<Run*> _runs;
    std::vector<Ref<Run>> _ready; // their waits ended with another routine
    std::vector<Ref<SceneObject>> _doomed;
    std::vector<Ref<Component>> _doomedComponents;
    std::vector<Component*> _settling; // a stack of subtrees being settled
    std::vector<std::string> _scenes;
    std::vector<std::function<bool()>> _pending;
    double _stepTime = -1, _stepRest = 0, _sceneTime = 0;
    uint32_t _frame = 0, _frameEnd = 0;
    int _stepDepth = 0;
    bool _framesHaveGaps = false;
    bool _paused = false, _focused = true, _quitAsked = false, _quit = false, _over = false;
};
