#include "app/Scenes.h"

#include "app/InitScene.h"
#include "app/PatchScene.h"
#include "base/SceneFactory.h"

void RegisterScenes()
{
    SceneFactory::Register<InitScene>(SceneType::Init);
    SceneFactory::Register<PatchScene>(SceneType::Patch);
}
