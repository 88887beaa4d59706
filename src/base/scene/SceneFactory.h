#pragma once
#include <map>

#include "base/scene/SceneType.h"
#include "base/shared/Singleton.h"

class IScene;

// Which class is which scene. The app enters them at its start.
class SceneFactory : public Singleton<SceneFactory> {
public:
    template <class T>
    requires std::is_base_of_v<IScene, T>
    static void Register(SceneType type) { Instance()->_classes[type] = &ComponentType::Of<T>(); }
    // None when there is no such scene.
    static const ComponentType* Create(SceneType type)
    {
        const auto found = Instance()->_classes.find(type);
        return found == Instance()->_classes.end() ? nullptr : found->second;
    }

private:
    std::map<SceneType, const ComponentType*> _classes;
};
