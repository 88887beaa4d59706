#pragma once
#include <functional>

// Lets other threads make textures and programs for the painter, because drivers take longer for them than a frame has.
// Where a system can't, there is none, and the painter does it by itself.
class SideContext {
public:
    // Shares what it makes with the context that is current, and stays so.
    SideContext();
    ~SideContext();
    SideContext(const SideContext&) = delete;

    // Does it now, with the context current on this thread. False when there is none.
    static bool Do(const std::function<void()>& work);
};
