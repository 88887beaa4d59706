#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Types.h"
#include "engine/view/Widget.h"
#include "ui/widget/UIWrapContentEx.h"

// One step of a finger over rows of different height. The number of rows must not matter.
static void ScrollStep(benchmark::State& state)
{
    App app;
    RegisterView(app.ComponentTypes);
    SceneObject& view = ObjectTemplate::Read(
        R"(<object><Panel width="400" height="500" clips="true"/><ScrollArea/></object>)", "view.xml")
                            ->Instantiate();
    SceneObject& object = SceneObject::Create("list", &view);
    object.SetLocalPosition({ 0, 250 });
    auto& list = object.AddComponent<UIWrapContentEx>();
    list.slotPoolSize = 20;
    list.maxCount = int(state.range(0));
    list.gap = 8;
    list.oppositeDir = true;
    const auto heightOf = [](int item) { return 40 + item * 37 % 60; };
    int filled = 0;
    list.onAdded.Add([&](SceneObject& slot, int item) {
        ++filled;
        slot.GetOrAddComponent<Widget>().SetSize(400, heightOf(item));
    });
    app.StepFrame();
    app.StepFrame();

    ScrollArea& area = *view.GetComponent<ScrollArea>();
    // Far down, where a list that looks at what lies before would be slowest; then to and fro.
    const float way = 30.0f * float(state.range(0));
    for (float gone = 0; gone < way; gone += 400)
        area.MoveBy({ 0, 400 });
    filled = 0;
    int step = 0;
    for (auto _ : state)
        area.MoveBy({ 0, ++step / 100 % 2 ? 25.0f : -25.0f });
    state.counters["rows filled a step"] = double(filled) / double(state.iterations());
}
BENCHMARK(ScrollStep)->Arg(100)->Arg(10'000);
