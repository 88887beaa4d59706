/*
 * Gives each item on the strip its place, its scale for the screen and a pool of sound objects.
 * The pool's objects are children of the item; GameSpaceManager acquires one for a sound and
 * releases it at the end. OnCreated builds the pool, so it has to run before a sound is played.
 */
#include "table/space/IGameSpaceItem.h"

#include <algorithm>

#include "engine/sound/SoundSource.h"
#include "table/space/GameSpaceManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/screen/ScreenManager.h"

static constexpr int kSoundObjects = 9;

void IGameSpaceItem::OnCreated()
{
    Component::OnCreated();
    const auto create = [this]() -> Ref<SceneObject> {
        SceneObject& object = SceneObject::Create("(sound_pool_item)", &Object());
        object.AddComponent<SoundSource>();
        return &object;
    };
    // A pooled object drops its clip, so that an idle one doesn't hold on to the sound.
    const auto release = [](Ref<SceneObject>& object) { object->GetComponent<SoundSource>()->Clip = nullptr; };
    const auto destroy = [](Ref<SceneObject>& object) { object->Destroy(); };
    _soundObjPool = std::make_unique<ObjectPool<Ref<SceneObject>>>(
        kSoundObjects, create, release, destroy, LoadingMode::EagerExpanding);
    ScreenManager::Instance()->AddScreenResizeEventObserver({ this, &IGameSpaceItem::FitScreen });
}

Ref<PopupTarget> IGameSpaceItem::popupTarget() const { return Object().Find<PopupTarget>("popup_target"); }

// The camera sees as much of the strip's width on every screen, and on a long phone less of its height.
void IGameSpaceItem::FitScreen(Vector2 size)
{
    // With a base ratio of 1.5, a screen of 2000 by 1000 gives 1.5 / 2 = 0.75. One of 1200 by 1000
    // gives 1.25, which is cut to 1: items are never enlarged.
    const float seenHeight = ScreenManager::Instance()->baseMobileScreenRatio / (size.X / size.Y);
    Object().SetLocalScale(Vector3::One() * std::min(seenHeight, 1.0f));
}

void IGameSpaceItem::SetPosition(int index)
{
    _spaceIndex = index;
    Object().SetLocalPosition({ GameSpaceManager::GetSpacePosX(index), 0, 0 });
}
