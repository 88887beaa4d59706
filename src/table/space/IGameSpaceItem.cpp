#include "table/space/IGameSpaceItem.h"

#include "engine/view/SoundSource.h"
#include "table/space/GameSpaceManager.h"

static constexpr int kSoundObjects = 9;

void IGameSpaceItem::OnCreated()
{
    Component::OnCreated();
    const auto create = [this]() -> Ref<SceneObject> {
        SceneObject& object = SceneObject::Create("(sound_pool_item)", &Object());
        object.AddComponent<SoundSource>();
        return &object;
    };
    const auto release = [](Ref<SceneObject>& object) { object->GetComponent<SoundSource>()->Clip = nullptr; };
    const auto destroy = [](Ref<SceneObject>& object) { object->Destroy(); };
    _soundObjPool = std::make_unique<ObjectPool<Ref<SceneObject>>>(
        kSoundObjects, create, release, destroy, LoadingMode::EagerExpanding);
}

void IGameSpaceItem::SetPosition(int index)
{
    _spaceIndex = index;
    Object().SetLocalPosition({ GameSpaceManager::GetSpacePosX(index), 0, 0 });
}
