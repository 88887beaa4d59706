#include <cstdlib>
#include <new>

#include "DrawTest.h"

#if !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer) // they bring their own operators

// Frames are made again and again: once warm, they take no memory.
static thread_local int s_allocations = 0; // others may still put away what they did for the first frame

void* operator new(size_t size)
{
    ++s_allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

using AllocationTest = DrawTest;

TEST_F(AllocationTest, AFrameWithAChangeTakesNoMemory)
{
    Label& label = MakeLabel(R"(width="300" size="24")", "");
    for (int i = 0; i < 50; ++i)
        Load(R"(<object at="5 5"><Picture width="10" height="10"/></object>)");
    Canvas canvas;
    char text[] = "$1,234,560";
    const auto frame = [&](int i) {
        text[9] = char('0' + i % 10);
        label.SetText(text);
        label.Object().SetLocalPosition({ float(i % 4) / 4, 0 });
        view.Paint(canvas);
    };
    for (int i = 0; i < 40; ++i)
        frame(i);
    const int before = s_allocations;
    for (int i = 0; i < 40; ++i)
        frame(i);
    EXPECT_EQ(s_allocations, before);
}

#endif
