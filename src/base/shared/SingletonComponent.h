#pragma once
#include "base/log/LogWriter.h"
#include "engine/core/App.h"

// A manager of which there is one, as a component: class UIManager : public SingletonComponent<UIManager>.
// The first access finds it in the scene or makes it on an object of its own. Once that was destroyed there is none for
// the rest of the app's run, so expect none in OnDestroyed and when the app ends. Main thread only.
//
// One that many files use is compiled once: "extern template class SingletonComponent<UIManager>;" stands behind the
// class, and the same without "extern" in its .cpp.
template <class T> class SingletonComponent : public Component {
public:
    static T* Instance()
    {
        if (s_applicationIsQuitting || !App::IsRunning())
            return nullptr;
        if (!s_instance && !App::Get().IsOver())
            FindOrCreate();
        return s_instance.Get();
    }

protected:
    // A derived class that overrides this calls it first.
    void OnDestroyed() override
    {
        Component::OnDestroyed();
        s_applicationIsQuitting = true;
        ResetWithApp();
    }

private:
    static void FindOrCreate();

    // The next app in this process begins anew.
    static void ResetWithApp()
    {
        const Callback reset = &Reset;
        if (!App::Get().OnEnd.Has(reset))
            App::Get().OnEnd.Add(reset);
    }
    static void Reset()
    {
        s_instance = nullptr;
        s_applicationIsQuitting = false;
    }

    static inline Ref<T> s_instance;
    static inline bool s_applicationIsQuitting = false;
};

template <class T> void SingletonComponent<T>::FindOrCreate()
{
    ResetWithApp();
    s_instance = App::Get().FindComponent<T>();
    if (App::Get().FindComponents<T>().size() > 1) {
        LogWriter::WriteErrorAll("[Singleton] Something went really wrong  - there should never be more than 1 "
                                 "singleton! Reopenning the scene might fix it.");
    } else if (!s_instance) {
        SceneObject& object = SceneObject::Create(ComponentType::Of<T>().FullName());
        s_instance = &object.AddComponent<T>();
    }
}
