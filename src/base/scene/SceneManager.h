#pragma once
#include <deque>
#include <map>

#include "base/scene/SceneType.h"
#include "base/shared/SingletonComponent.h"

class IScene;

// Changes scenes one at a time, in the order in which they were asked for. A change from A to B runs
//   B.OnInit (first use only), A.OnEnd, onEndScene, B.OnLoad, A is disabled and B enabled, B.OnBegin, onBeginScene,
//   A.OnUnload, B.OnCompleteChange, then unused assets go.
// A hook that throws counts as ended.
class SceneManager : public SingletonComponent<SceneManager> {
public:
    // The change happens later; then OnChanged is called.
    void ChangeScene(SceneType desireScene, Callback OnChanged = {});
    // The new one already while its hooks run.
    SceneType CurrScene() const { return _currScene; }
    bool IsChanging() const { return !_changeSceneQueue.empty(); }

    Event<SceneType, SceneType> onBeginScene; // the new scene, the previous one
    Event<SceneType, SceneType> onEndScene; // the previous scene, the new one

protected:
    void OnCreated() override;

private:
    struct Request {
        SceneType Scene;
        Callback OnChanged;
    };
    Routine RunQueue();
    Routine Change(SceneType desireScene);
    IScene* FindOrCreate(SceneType type);

    std::deque<Request> _changeSceneQueue; // the first one is under way
    std::map<SceneType, Ref<IScene>> _scenes; // none for a type without a class
    SceneType _currScene = SceneType::None;
};
extern template class SingletonComponent<SceneManager>;
