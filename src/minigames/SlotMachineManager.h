#pragma once
#include <string>

#include "base/shared/SingletonComponent.h"
#include "minigames/SlotMachineData.h"
#include "ui/SoundId.h"

class IGameSpaceItem;
class SoundSource;
class scoreBoardEffect;
class slotEffect;
class slotmachineGame;

// The slot machine that stands behind the last table. It goes with the tables' scene.
class SlotMachineManager : public SingletonComponent<SlotMachineManager> {
public:
    IGameSpaceItem* Init(SceneObject& tableLayer); // none if its content lacks a part
    void Clear();

    slotmachineGame* slotmachine_Game() const { return _game.Get(); } // none without a machine
    SceneObject* slotMachine_Full_UI() const { return _fullUI.Get(); }

    void PlaySlotMachine(PlaySlotMachineData data);

    // Each reel calls both once a spin; what comes with the last of them follows.
    void WinEffectStart(); // it shows its row
    void ReelStateStop(); // it is at rest, its win shown

    // From where the machine stands.
    SoundSource& PlaySound(SoundId sound, bool isLooping = false);

private:
    void OnDestroyed() override;
    void SetUp(SceneObject& machine);

    Ref<SceneObject> _fullUI;
    Ref<IGameSpaceItem> _spaceItem;
    Ref<slotmachineGame> _game;
    Ref<scoreBoardEffect> _winBoardEffect;
    Ref<slotEffect> _slotEffect;
    Ref<SoundSource> _reelPlaySound;
    size_t _shownReels = 0, _restingReels = 0;
};
