#include "engine/core/Animated.h"

#include "engine/core/App.h"

namespace {
std::vector<Animated*> s_moving; // gaps are closed after each frame's steps
size_t s_shown = 0; // those behind have not been in a picture yet
bool s_listens = false;
} // namespace

void Animated::OnEnabled()
{
    if (!std::exchange(s_listens, true)) {
        App& app = App::Get();
        app.OnAnimate.Add(&Animated::StepAll);
        app.OnLayout.Add(&Animated::ShowNew);
        app.OnEnd.Add(Delegate<>([] {
            s_listens = false;
            s_moving.clear();
            s_shown = 0;
        }));
    }
    _place = int(s_moving.size());
    s_moving.push_back(this);
}

void Animated::OnDisabled()
{
    s_moving[_place] = nullptr;
    _place = -1;
}

float Animated::Delta(bool ignoresTimeScale, uint32_t beginFrame)
{
    if (beginFrame == App::Get().FrameNumber())
        return 0;
    return ignoresTimeScale ? std::min(Clock::UnscaledDelta(), kLongestStep) : Clock::GameDelta();
}

void Animated::StepAll()
{
    // What is enabled meanwhile moves from the next frame on.
    const size_t count = s_moving.size();
    for (size_t i = 0; i < count; ++i) {
        try {
            for (; i < count; ++i) {
                if (Animated* one = s_moving[i])
                    one->OnAnimate();
            }
        } catch (...) {
            ReportCurrentException();
        }
    }
    s_shown = count - size_t(std::count(s_moving.begin(), s_moving.begin() + ptrdiff_t(count), nullptr));
    size_t kept = 0;
    for (Animated* one : s_moving) {
        if (one) {
            one->_place = int(kept);
            s_moving[kept++] = one;
        }
    }
    s_moving.resize(kept);
}

void Animated::ShowNew()
{
    while (s_shown < s_moving.size()) {
        if (Animated* one = s_moving[s_shown++])
            one->OnAppearing();
    }
}
