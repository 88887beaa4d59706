/*
 * Runs up to 400 seeded worlds of up to 60 frames, in which objects and components are created,
 * hidden, moved and destroyed at random, often from inside their own hooks. The global world
 * pointer ties this together: hooks and routines call World::Act through it, and Check keeps the
 * first broken rule as text. Diary checks the order of its hooks as they come, and CheckAtRest
 * compares the flags of the whole tree between frames. The seed drives the random choices, so a
 * reported one can be run again.
 */
#include "engine/basics/Random.h"

#include "CoreTest.h"

// Every hook and every routine does a few random things to random objects; each component keeps a diary that must
// always read like a life: created, enabled and disabled in turn, started a frame later, destroyed last.

namespace {
struct World {
    explicit World(uint64_t seed)
        : random(seed)
    {
    }
    Random random;
    // A reference empties itself when its object is freed, and the empty ones are swept out after
    // each step; in between, Pick may therefore return null even from a filled list.
    std::vector<Ref<SceneObject>> objects;
    int budget = 0; // how much may still happen in this frame
    int openRoutines = 0;
    std::string fault;

    void Check(bool holds, const char* what)
    {
        if (!holds && fault.empty())
            fault = what;
    }
    void ActNow();
    SceneObject* Pick();
    void Act();
    void MayFail()
    {
        if (random.Range(0, 50) == 0)
            throw std::runtime_error("planned");
    }
};
// Set before the App is made and needed until the App is gone, since its teardown still calls
// hooks.
World* world;

// Sits in a routine's frame and counts it from its first run until the frame is freed, whether the
// routine finished or was cut short.
struct Living {
    Living() { ++world->openRoutines; }
    ~Living() { --world->openRoutines; }
};

struct Diary : Component {
    bool created = false, on = false, started = false, destroyed = false, creating = false;
    uint32_t birth = 0;

    // A component that was never shown has had no OnCreated, so it may be freed without
    // OnDestroyed.
    ~Diary() override { world->Check(!created || destroyed, "freed without OnDestroyed"); }

    void OnCreated() override
    {
        world->Check(!created, "OnCreated twice");
        world->Check(Object().IsActiveInScene(), "OnCreated on an inactive object");
        // While creating is set, an OnEnabled or OnDisabled that the actions below provoke too
        // early counts as a fault.
        created = creating = true;
        birth = App::Get().FrameNumber();
        world->Act();
        creating = false;
    }
    void OnEnabled() override
    {
        world->Check(created && !creating && !on && !destroyed, "OnEnabled out of turn");
        on = true;
        world->Act();
    }
    void OnDisabled() override
    {
        world->Check(created && !creating && on && !destroyed, "OnDisabled out of turn");
        on = false;
        world->Act();
    }
    void OnStarted() override
    {
        world->Check(on && !started, "OnStarted out of turn");
        world->Check(App::Get().FrameNumber() > birth, "OnStarted in the frame of its creation");
        started = true;
        world->Act();
    }
    void OnFrame() override
    {
        world->Check(on && started && !destroyed, "OnFrame out of turn");
        world->Act();
        world->MayFail();
    }
    void OnDestroyed() override
    {
        world->Check(created && !on && !destroyed, "OnDestroyed out of turn");
        destroyed = true;
        world->Act();
    }

    // Nested calls get half the steps, which limits the depth: 5 leads to 2, 1 and 0, and 0 ends
    // without acting.
    Routine Wander(int steps)
    {
        const Living living;
        for (int i = 0; i < steps; ++i) {
            world->Act();
            world->MayFail();
            switch (world->random.Range(0, 5)) {
            case 0:
                co_await EndOfFrame();
                break;
            case 1:
                co_await Seconds { 0.05f };
                break;
            case 2:
                co_await Wander(steps / 2);
                break;
            case 3:
                co_await StartRoutine(Wander(steps / 2));
                break;
            default:
                co_await NextFrame();
            }
            world->Check(!destroyed, "a routine outlived its component");
            world->Check(Object().IsActiveInScene(), "a routine runs on a hidden object");
        }
    }
};

SceneObject* World::Pick()
{
    if (objects.empty())
        return nullptr;
    return objects[size_t(random.Range(0, int(objects.size())))].Get();
}

void World::Act()
{
    // Takes zero to two actions. The budget is charged after an action returns, and the hooks it
    // set off may have spent the rest by then, so it can fall below zero; hence the test for more
    // than zero.
    for (int i = random.Range(0, 3); i > 0 && budget > 0; --i, --budget)
        ActNow();
}

void World::ActNow()
{
    SceneObject *object = Pick(), *other = Pick();
    const auto component = [&]() -> Diary* { return object ? object->GetComponent<Diary>() : nullptr; };
    switch (random.Range(0, 13)) {
    case 0:
    case 1:
        if (objects.size() < 60) {
            SceneObject& made = SceneObject::Create("o", object);
            // Listed before the component is added, because its OnCreated may run at once and act
            // on the new object.
            objects.push_back(&made);
            made.AddComponent<Diary>();
        }
        break;
    case 2:
        if (object && object->Components().size() < 4)
            object->AddComponent<Diary>();
        break;
    case 3:
    case 4:
        if (object)
            object->SetActive(!object->IsActive());
        break;
    case 5:
    case 6:
        if (Diary* one = component())
            one->SetEnabled(!one->IsEnabled());
        break;
    case 7:
        // Gives up when object is other or stands above it, since the move would close a ring.
        // With no other the loop is skipped and object becomes a root.
        for (const SceneObject* above = other; above; above = above->Parent()) {
            if (above == object)
                return;
        }
        if (object)
            object->SetParent(other);
        break;
    case 8:
        if (object && objects.size() > 20)
            object->Destroy();
        break;
    case 9:
        if (Diary* one = component())
            one->Destroy();
        break;
    case 10:
    case 11:
        if (Diary* one = component(); one && object->IsActiveInScene())
            one->StartRoutine(one->Wander(random.Range(1, 6)));
        break;
    case 12:
        if (Diary* one = component())
            one->StopAllRoutines();
        break;
    }
}

void CheckAtRest(World& world, const SceneObject& object, bool above)
{
    world.Check(object.IsActiveInScene() == (above && object.IsActive()), "an object's flags don't agree");
    world.Check(!object.IsDestroyed(), "a destroyed object outlived its frame");
    for (Component* component : object.Components()) {
        const Diary& diary = *static_cast<Diary*>(component);
        world.Check(!component->IsDestroyed(), "a destroyed component outlived its frame");
        world.Check(diary.created || !object.IsActiveInScene(), "OnCreated never came");
        world.Check(diary.on == (diary.created && component->IsActiveAndEnabled()), "the hooks told something else");
    }
    for (const SceneObject* child : object.Children())
        CheckAtRest(world, *child, object.IsActiveInScene());
}
} // namespace

TEST(RandomTest, LivesGoInOrderWhateverHappens)
{
    EngineLog::SetConsole(false);
    // Exceptions thrown on purpose end in planned; one logged with other text becomes the fault of
    // the current world.
    const int listener = EngineLog::AddListener([](const std::string& message, const std::string&, LogKind kind) {
        world->Check(kind != LogKind::Exception || message.ends_with("planned"), message.c_str());
    });
    for (uint64_t seed = 1; seed <= 400; ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        World here(seed);
        world = &here;
        {
            // The inner scope destroys the App while here is still alive, so the hooks of its
            // teardown are checked too, with a fresh budget; after it no routine may remain.
            App app;
            for (int frame = 0; frame < 60 && here.fault.empty(); ++frame) {
                here.budget = 60;
                for (int i = 0; i < 10; ++i)
                    here.Act();
                app.StepFrame();
                std::erase_if(here.objects, [](const auto& object) { return !object; });
                for (const SceneObject* root : app.Roots())
                    CheckAtRest(here, *root, true);
            }
            here.budget = 60;
        }
        here.Check(here.openRoutines == 0, "a routine was never freed");
        EXPECT_EQ(here.fault, "");
        if (HasFailure())
            break;
    }
    EngineLog::RemoveListener(listener);
    EngineLog::SetConsole(true);
}
