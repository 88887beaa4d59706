#pragma once
#include <concepts>
#include <string_view>

// Says what the main thread is at, for whoever measures its frames. One lies within another; the outermost is a frame.
// Costs next to nothing while nobody listens.
//
//   const Doing doing("reads", file);
class Doing {
public:
    struct Listener {
        virtual void OnBegin(std::string_view what, std::string_view which) = 0;
        virtual void OnEnd() = 0;

    protected:
        ~Listener() = default;
    };
    // To this thread, until none is given.
    static void Listen(Listener* listener) { s_listener = listener; }

    explicit Doing(std::string_view what, std::string_view which = {})
        : _listener(s_listener)
    {
        if (_listener) [[unlikely]]
            _listener->OnBegin(what, which);
    }
    // With a name that takes time to find.
    template <std::invocable F>
    Doing(std::string_view what, const F& which)
        : _listener(s_listener)
    {
        if (_listener) [[unlikely]]
            _listener->OnBegin(what, which());
    }
    ~Doing()
    {
        if (_listener) [[unlikely]]
            _listener->OnEnd();
    }
    Doing(const Doing&) = delete;

private:
    static inline constinit thread_local Listener* s_listener = nullptr;
    Listener* const _listener;
};
