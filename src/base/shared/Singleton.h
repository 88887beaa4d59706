#pragma once
#include <memory>

#include "engine/core/App.h"

// A manager of which there is one, made when it is first asked for: class EventManager : public
// Singleton<EventManager>. It ends with the app. Main thread only.
template <class T> class Singleton {
public:
    static T* Instance()
    {
        if (!s_instance) {
            s_instance = CreateInstance();
            const Callback destroy = &DestroyInstance;
            if (App::IsRunning() && !App::Get().OnEnd.Has(destroy))
                App::Get().OnEnd.Add(destroy);
        }
        return s_instance.get();
    }

    // The next access makes a fresh one.
    static void DestroyInstance() { s_instance = nullptr; }

private:
    static std::unique_ptr<T> CreateInstance() { return std::unique_ptr<T>(new T); }

    static inline std::unique_ptr<T> s_instance;
};
