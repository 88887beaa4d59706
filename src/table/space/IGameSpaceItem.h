#pragma once
#include <memory>

#include "base/shared/ObjectPool.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "ui/UIManager.h"

// The strip is ordered by layer: all tables first, the slot machine last.
enum class HoldemGameSpaceLayer : int32_t { HoldemTable = 0, IngameSlotMachine = 9999 };

// What stands on the strip of tables: a table's view, the slot machine. Its sounds come from its own place, and there
// its pop-ups open.
class IGameSpaceItem : public Component, public IPopupTargetOwner {
public:
    // Repeated calls are harmless.
    virtual void OnShow() = 0;
    virtual void OnHide() = 0;

    Ref<PopupTarget> popupTarget() const override; // its part "popup_target"

    int spaceIndex() const { return _spaceIndex; }
    HoldemGameSpaceLayer spaceLayer() const { return _spaceLayer; }
    void SetSpaceLayer(HoldemGameSpaceLayer layer) { _spaceLayer = layer; }
    void SetPosition(int index);

    Ref<SceneObject> AcquireSoundObject() { return _soundObjPool->Acquire(); }
    void ReleaseSoundObject(Ref<SceneObject> object) { _soundObjPool->Release(object); }

protected:
    void OnCreated() override;

private:
    void FitScreen(Vector2 size);

    std::unique_ptr<ObjectPool<Ref<SceneObject>>> _soundObjPool;
    int _spaceIndex = 0;
    HoldemGameSpaceLayer _spaceLayer = HoldemGameSpaceLayer::HoldemTable;
};
