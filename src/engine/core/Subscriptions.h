#pragma once
#include <memory>

#include "engine/core/Callbacks.h"

// What an object listens to for a while. Cleared, or destroyed with its owner, it ends all of it at once, whatever has
// become of the events:
//
//   _subscriptions.Add(SceneManager::Instance()->onBeginScene, this, &DoOverAgainEvent::OnBeginScene);
class Subscriptions {
public:
    template <class... Args, class T, class M> void Add(Event<Args...>& event, T* target, M method)
    {
        event.Add(Bind(Delegate<Args...>(target, method)));
    }
    // What is called only until all this ends, such as for an answer that may come late.
    template <class... Args> Delegate<Args...> Bind(Delegate<Args...> call)
    {
        if (!_span)
            _span = std::make_unique<Span>();
        return { _span.get(), std::move(call) };
    }
    void Clear() { _span.reset(); }

private:
    class Span : public Entity { };
    std::unique_ptr<Span> _span;
};
