/*
 * Works off scene changes one after another in a single routine that runs from OnCreated on.
 * ChangeScene only appends a request; RunQueue takes the front one, runs Change, calls OnChanged
 * and then removes it. Change leads both scenes through their hooks, with Guard around them so
 * that an exception ends just that hook.
 */
#include "base/scene/SceneManager.h"

#include "base/resource/ResourceLoader.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "engine/basics/EnumNames.h"

template class SingletonComponent<SceneManager>;

// A scene's mistake must not end the queue.
static Routine Guard(Routine hook)
{
    try {
        co_await std::move(hook);
    } catch (...) {
        ReportCurrentException();
    }
}

void SceneManager::OnCreated()
{
    SingletonComponent::OnCreated();
    StartRoutine(RunQueue());
}

void SceneManager::ChangeScene(SceneType desireScene, Callback OnChanged)
{
    LogWriter::WriteInfoAll(
        "[Scene] Scene change requested. currScene: {}, desireScene: {}", EnumName(_currScene), EnumName(desireScene));
    // A request made inside a hook runs after the current change. A hook must not wait for
    // IsChanging to turn false, since its own request stays queued until it ends.
    _changeSceneQueue.push_back({ desireScene, std::move(OnChanged) });
}

Routine SceneManager::RunQueue()
{
    for (;;) {
        if (_changeSceneQueue.empty()) {
            co_await NextFrame();
            continue;
        }
        co_await Guard(Change(_changeSceneQueue.front().Scene));
        try {
            // Called after a failed change, too. It may ask for another scene: appending to a
            // deque leaves the front element in place.
            _changeSceneQueue.front().OnChanged();
        } catch (...) {
            ReportCurrentException();
        }
        _changeSceneQueue.pop_front();
    }
}

IScene* SceneManager::FindOrCreate(SceneType type)
{
    const auto known = _scenes.find(type);
    // The entry may be empty: a type without a class is remembered, and the factory is not asked
    // again.
    if (known != _scenes.end())
        return known->second.Get();
    const ComponentType* const sceneClass = SceneFactory::Create(type);
    Ref<IScene>& scene = _scenes[type];
    if (sceneClass) {
        scene = static_cast<IScene*>(&Object().AddComponent(*sceneClass));
        scene->SetEnabled(false);
    }
    return scene.Get();
}

Routine SceneManager::Change(SceneType desireScene)
{
    const Ref<IScene> scene = FindOrCreate(desireScene);
    if (!scene) {
        LogWriter::RaiseException("[Scene] Invalid scene type. _scenes[desireScene] is null: " + EnumName(desireScene));
        co_return;
    }
    // A request for the current scene only refreshes it; the asset cache is kept.
    if (desireScene == _currScene) {
        co_await Guard(scene->OnRefresh());
        co_return;
    }
    const SceneType previous = std::exchange(_currScene, desireScene);
    // On the very first change previous is None, so OnEnd, onEndScene and OnUnload are left out.
    const Ref<IScene> previousScene = previous == SceneType::None ? nullptr : _scenes[previous];

    // Needs no Guard, as Init catches what OnInit throws.
    if (!scene->isInit())
        co_await scene->Init();
    if (previousScene) {
        co_await Guard(previousScene->OnEnd(previous, desireScene));
        onEndScene(previous, desireScene);
    }
    co_await Guard(scene->OnLoad(desireScene, previous));
    // Only now, so the old scene stays enabled while the new one loads.
    if (previousScene)
        previousScene->SetEnabled(false);
    scene->SetEnabled(true);
    co_await Guard(scene->OnBegin(desireScene, previous));
    LogWriter::WriteInfoAll(
        "[Scene] Scene changed. currScene: {}, prevScene: {}", EnumName(desireScene), EnumName(previous));
    onBeginScene(desireScene, previous);
    if (previousScene)
        co_await Guard(previousScene->OnUnload(previous, desireScene));
    co_await Guard(scene->OnCompleteChange(desireScene, previous));

    ResourceLoader* const loader = ResourceLoader::Instance();
    loader->RemoveCacheAll();
    // Started on the loader and not awaited, so the change does not wait for the end of the frame.
    loader->StartRoutine(loader->UnloadUnusedAssets(true, true, true));
}
