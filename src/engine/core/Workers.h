#pragma once
#include <functional>

// A few threads for what would hold up a frame, such as unpacking a picture.
namespace Workers {
// Begins in the order of asking. The work may not throw, and looks after what it needs itself.
void Do(std::function<void()> work);
// Whether any work isn't done yet, for tests that step frames until all is quiet.
bool IsBusy();
} // namespace Workers
