/*
 * Measures the engine's core against plain code for the same work: frames over components,
 * routines, references and the building of objects from a template. Each benchmark makes an App
 * first and then its objects within it. Counter serves as the component with a little work per
 * frame, Worker as the one that runs coroutines. The replaced operator new counts allocations for
 * the whole program, and the idle frame at the end reports them.
 */
#include <benchmark/benchmark.h>
#include <coroutine>
#include <cstdlib>
#include <new>

#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"

// Each piece of work stands below its rival: the least that does the same by hand.

static size_t s_allocations;
// The standard array form calls this one, so arrays are counted too.
void* operator new(size_t size)
{
    ++s_allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
// The memory comes from malloc, so both forms of delete must be replaced along with new and give
// it to free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {
struct Counter : Component {
    static void Describe(ComponentInfo& info);
    void OnFrame() override { Value += Step; }
    int Step = 1;
    uint64_t Value = 0;
};
} // namespace

#include "engine/core/ComponentInfo.h"
// Makes Step settable from a template, as the attribute step='3' in the text that Instantiate
// builds.
void Counter::Describe(ComponentInfo& info) { info.Field("step", &Counter::Step); }

// --- a frame over 10,000 components

static std::vector<Counter*> MakeCounters(int count)
{
    std::vector<Counter*> counters;
    for (int i = 0; i < count; ++i)
        counters.push_back(&SceneObject::Create().AddComponent<Counter>());
    return counters;
}

static void ComponentsByHand(benchmark::State& state)
{
    App app;
    const std::vector<Counter*> counters = MakeCounters(10'000);
    for (auto _ : state) {
        for (Counter* counter : counters)
            counter->OnFrame();
        // Makes the compiler treat the counters' memory as read, so that it can't drop or merge
        // the additions.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(ComponentsByHand);

static void Frame(benchmark::State& state)
{
    App app;
    MakeCounters(10'000);
    // Two frames pass before the timing, so that work done once for new components stays out of
    // it.
    app.StepFrame();
    app.StepFrame();
    for (auto _ : state)
        app.StepFrame();
}
BENCHMARK(Frame);

// --- a thousand routines started, waiting a frame, ended

namespace {
// The smallest coroutine type that can be driven by hand. It suspends at the start, so nothing
// runs before the first resume, and at the end, so the frame is kept until destroy is called.
// Without the stop at the end, the frame would free itself and destroy would free it again.
struct Bare {
    struct promise_type {
        Bare get_return_object() { return { std::coroutine_handle<promise_type>::from_promise(*this) }; }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() { }
        void unhandled_exception() { }
    };
    std::coroutine_handle<promise_type> Frame;
};
struct Worker : Component {
    Bare WorkBare()
    {
        ++Done;
        co_await std::suspend_always();
        ++Done;
    }
    Routine Work()
    {
        ++Done;
        co_await NextFrame();
        ++Done;
    }
    uint64_t Done = 0;
};
} // namespace

static void CoroutinesByHand(benchmark::State& state)
{
    App app;
    Worker& worker = SceneObject::Create().AddComponent<Worker>();
    std::vector<Bare> all;
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) {
            all.push_back(worker.WorkBare());
            // Runs to the co_await, the first of the two additions to Done.
            all.back().Frame.resume();
        }
        for (const Bare& one : all) {
            // Runs the rest up to the final suspension; only there may the frame be destroyed.
            one.Frame.resume();
            one.Frame.destroy();
        }
        all.clear();
    }
}
BENCHMARK(CoroutinesByHand);

static void Routines(benchmark::State& state)
{
    App app;
    Worker& worker = SceneObject::Create().AddComponent<Worker>();
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i)
            worker.StartRoutine(worker.Work());
        app.StepFrame();
    }
}
BENCHMARK(Routines);

// --- following references

template <class T> static void Follow(benchmark::State& state)
{
    App app;
    std::vector<T> all;
    for (Counter* counter : MakeCounters(1000))
        all.push_back(counter);
    for (auto _ : state) {
        uint64_t sum = 0;
        for (const T& one : all)
            sum += one->Value;
        // Uses the sum, as otherwise the compiler could remove the loop that follows the
        // references.
        benchmark::DoNotOptimize(sum);
    }
}
static void Pointer(benchmark::State& state) { Follow<Counter*>(state); }
static void Reference(benchmark::State& state) { Follow<Ref<Counter>>(state); }
BENCHMARK(Pointer);
BENCHMARK(Reference);

// --- 200 objects in 20 groups

static void ObjectsByHand(benchmark::State& state)
{
    App app;
    for (auto _ : state) {
        SceneObject& root = SceneObject::Create("root");
        for (int i = 0; i < 20; ++i) {
            SceneObject& group = SceneObject::Create("group", &root);
            for (int k = 0; k < 9; ++k) {
                SceneObject& object = SceneObject::Create("object", &group);
                // The same position and step that the template in Instantiate gives: the object
                // with k = 3 stands at 3, 1 and has step 3. Twenty groups with nine objects each
                // make 200, without the root.
                object.SetLocalPosition({ float(k), 1 });
                object.AddComponent<Counter>().Step = k;
            }
        }
        // Only the building counts; destroying and the frame after it are left out, here as in
        // Instantiate.
        state.PauseTiming();
        root.Destroy();
        app.StepFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(ObjectsByHand);

static void Instantiate(benchmark::State& state)
{
    App app;
    app.ComponentTypes.Add<Counter>();
    std::string file = "<object name='root'>";
    for (int i = 0; i < 20; ++i) {
        file += "<object name='group'>";
        for (int k = 0; k < 9; ++k)
            file += "<object name='object' at='" + std::to_string(k) + " 1'><Counter step='" + std::to_string(k)
                + "'/></object>";
        file += "</object>";
    }
    // The text is parsed once, outside the loop, so that only making the objects is timed.
    const auto read = ObjectTemplate::Read(file + "</object>", "bench.xml");
    for (auto _ : state) {
        SceneObject& root = read->Instantiate();
        state.PauseTiming();
        root.Destroy();
        app.StepFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(Instantiate);

// --- a frame in which nothing happens; the counter must read 0

static void IdleFrame(benchmark::State& state)
{
    App app;
    MakeCounters(100);
    Worker& worker = SceneObject::Create().AddComponent<Worker>();
    // Keeps its routine waiting through all frames, so that an idle frame also has a waiting
    // routine to look at.
    struct Never : CustomWait {
        bool KeepWaiting() override { return true; }
    } never;
    // The wait is passed as a parameter and not captured: the lambda itself is gone after this
    // statement, while the coroutine goes on.
    worker.StartRoutine([](CustomWait& wait) -> Routine { co_await wait; }(never));
    for (int i = 0; i < 5; ++i)
        app.StepFrame();
    const size_t before = s_allocations;
    for (auto _ : state)
        app.StepFrame();
    // The right side is evaluated first, so the new entry in the counters isn't counted. The
    // number is the total over all rounds, not per frame.
    state.counters["allocations"] = double(s_allocations - before);
}
BENCHMARK(IdleFrame);
