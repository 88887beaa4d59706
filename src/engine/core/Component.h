#pragma once
#include <string_view>

#include "engine/core/Callbacks.h"
#include "engine/core/Entity.h"
#include "engine/core/Routine.h"

class ComponentInfo;
class ComponentType;
class SceneObject;

// A part of a scene object that content can set up and that lives through hooks. A derived class declares
//   static void Describe(ComponentInfo& info)
// when content may set fields or call operations, and calls its base's first.
class Component : public Entity {
public:
    static void Describe(ComponentInfo&) { }

    SceneObject& Object() const { return *_object; }
    const ComponentType& Type() const { return *_type; }

    bool IsEnabled() const { return _enabled; }
    // Disabling only stops the frame calls; routines run on.
    virtual void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    bool IsDestroyed() const { return _destroyed; }
    // This component alone, at the end of the frame.
    void Destroy();

    // A part below its object, as SceneObject has it.
    SceneObject* FindPart(std::string_view path) const;
    template <class T> T* FindPart(std::string_view path) const;

    // Runs the routine up to its first wait, inside this call. It ends with this component, or when the object
    // becomes inactive. On an inactive object nothing starts, and the handle counts as ended.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

protected:
    Component() = default;

    // Hooks. A derived class calls its base's.
    // Once, as soon as the object is active in the scene; all fields and links are in place.
    virtual void OnCreated() { }
    // Whenever "active in the scene and enabled" becomes true or false.
    virtual void OnEnabled() { }
    virtual void OnDisabled() { }
    // Once, in a later frame than the creation, before the first OnFrame.
    virtual void OnStarted() { }
    virtual void OnFrame();
    // Once, when the destruction is carried out.
    virtual void OnDestroyed() { }
    virtual void OnAppFocus(bool focused) { }
    virtual void OnAppPause(bool paused) { }
    virtual void OnAppQuit() { }

private:
    friend class App;
    friend class SceneObject;
    friend class Run;
    friend class ObjectTemplate;

    // Brings hooks and lists in line with the flags.
    void Settle();
    void TakeOffFrames();
    bool Bury();

    SceneObject* _object = nullptr;
    const ComponentType* _type = nullptr;
    Run* _routines = nullptr;
    int _frameIndex = -1; // place in the app's list of frame calls
    uint32_t _born = 0;
    bool _enabled = true;
    bool _creating = false;
    bool _created = false;
    bool _started = false;
    bool _on = false; // what the hooks were last told
    bool _waitsForStart = false;
    bool _destroyed = false;
    bool _gone = false;
};
