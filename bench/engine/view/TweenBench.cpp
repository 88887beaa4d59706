/*
 * Measures what it costs to animate 200 objects through tween components and, beside that, the
 * same curve and setters called by hand, so the difference is what the components add. Both
 * benchmarks build the same scene and share out four kinds of change by i % 4, which gives 50
 * objects to each kind. The two results compare only while both switches keep the same kinds and
 * end values.
 */
#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/view/Tweens.h"
#include "engine/view/Widget.h"

// 200 tweens: positions, scales, rotations and alphas.
namespace {
constexpr int kCount = 200;

struct Scene {
    App app;
    std::vector<SceneObject*> objects;
    Scene()
    {
        for (int i = 0; i < kCount; ++i) {
            objects.push_back(&SceneObject::Create());
            objects.back()->AddComponent<Widget>();
        }
    }
};

// The end values have the types of T's own fields, from which T can't be deduced, so a caller must
// name T and may pass plain brace lists.
template <class T> void Start(SceneObject& object, decltype(T::From) from, decltype(T::To) to)
{
    T& tween = object.AddComponent<T>();
    tween.From = from;
    tween.To = to;
    tween.Shape = Curve::EaseInOut();
    tween.Style = TweenStyle::PingPong;
}

void Tweens(benchmark::State& state)
{
    Scene scene;
    for (int i = 0; i < kCount; ++i) {
        SceneObject& object = *scene.objects[i];
        switch (i % 4) {
        case 0:
            Start<TweenPosition>(object, { 0, 0 }, { 100, 50 });
            break;
        case 1:
            Start<TweenScale>(object, { 1, 1, 1 }, { 2, 2, 1 });
            break;
        case 2:
            Start<TweenRotation>(object, { 0, 0, 0 }, { 0, 0, 90 });
            break;
        case 3:
            Start<TweenAlpha>(object, 0, 1);
            break;
        }
    }
    // Two whole frames pass before the loop, so what new components do in their first frames isn't
    // timed.
    scene.app.StepFrame();
    scene.app.StepFrame();
    for (auto _ : state)
        scene.app.OnAnimate();
}

void CurvesAndSetters(benchmark::State& state)
{
    Scene scene;
    const Curve curve = Curve::EaseInOut();
    float factor = 0;
    for (auto _ : state) {
        factor += 1.0f / 35;
        // Dropping the whole part keeps the factor below 1: 1.02 becomes 0.02, so about 35
        // iterations go once through the curve.
        factor -= std::floor(factor);
        for (int i = 0; i < kCount; ++i) {
            SceneObject& object = *scene.objects[i];
            // Asked inside the inner loop, once for each object, although the factor is the same
            // for all 200.
            const float share = curve.At(factor);
            switch (i % 4) {
            case 0:
                object.SetLocalPosition(Lerp(Vector3(), Vector3(100, 50), share));
                break;
            case 1:
                object.SetLocalScale(Lerp(Vector3::One(), Vector3(2, 2, 1), share));
                break;
            case 2:
                object.SetLocalRotation(
                    Quaternion::Slerp(Quaternion::Euler({ 0, 0, 0 }), Quaternion::Euler({ 0, 0, 90 }), share));
                break;
            case 3:
                Rect::Of(object)->SetAlpha(share);
                break;
            }
        }
    }
}
} // namespace

BENCHMARK(CurvesAndSetters);
BENCHMARK(Tweens);
