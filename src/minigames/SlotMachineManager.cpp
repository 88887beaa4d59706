/*
 * Builds the slot machine at a table and keeps its lights, sounds and score board in step with the
 * reels. A spin begins when the game accepts the server's data; then each reel reports twice,
 * first when it shows its result and later when it rests. The last report of each kind moves the
 * whole machine on, to the win display and then to the end of the spin.
 */
#include "minigames/SlotMachineManager.h"

#include "base/log/LogWriter.h"
#include "base/resource/ResourceLoader.h"
#include "client/GameClient.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/sound/SoundSource.h"
#include "minigames/scoreBoardEffect.h"
#include "minigames/slotEffect.h"
#include "minigames/slotmachineGame.h"
#include "protocol/MiniGameMessages.h"
#include "table/space/IGameSpaceItem.h"
#include "ui/UIManager.h"

namespace {
constexpr float kSlowLights = 0.3f, kFastLights = 0.15f; // seconds a bulb
constexpr float kSoundFade = 1; // seconds
} // namespace

IGameSpaceItem* SlotMachineManager::Init(SceneObject& tableLayer)
{
    // Declared outside the try block so that the handler can still reach a machine whose setup
    // failed halfway.
    Ref<SceneObject> machine;
    try {
        const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/game/table", "SlotMachine");
        machine = &file->Instantiate(&tableLayer);
        SetUp(*machine);
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[Game] the slot machine can't be made: {}", error.what());
        if (machine)
            machine->Destroy(); // half set up it would fail in each frame
        return nullptr;
    }
    return _spaceItem.Get();
}

void SlotMachineManager::SetUp(SceneObject& machine)
{
    _spaceItem = machine.GetComponent<IGameSpaceItem>();
    _fullUI = machine.FindPart("UI/fullUI");
    _winBoardEffect = _fullUI->FindPart<scoreBoardEffect>("mainUI/scoreBoard/winEffect");
    _winBoardEffect->Init();
    _game = machine.FindPart<slotmachineGame>("slotmachineGame");
    _game->Init(machine);
    _slotEffect = _fullUI->FindPart<slotEffect>("effect");
    _slotEffect->OnNormalEffect();
    GameClient::Instance()->SendPacket(Request::EndSlotMachine {}); // its answer tells the day's winnings
}

void SlotMachineManager::Clear()
{
    // The reel music loops, so it would play on if the machine went away in the middle of a spin.
    if (_reelPlaySound)
        _reelPlaySound->Stop();
    _fullUI = nullptr;
    _spaceItem = nullptr;
    _game = nullptr;
    _winBoardEffect = nullptr;
    _slotEffect = nullptr;
    _reelPlaySound = nullptr;
}

void SlotMachineManager::OnDestroyed()
{
    Clear();
    SingletonComponent::OnDestroyed();
}

SoundSource& SlotMachineManager::PlaySound(SoundId sound, bool isLooping)
{
    return UIManager::Instance()->PlaySound(sound, isLooping, 0, _spaceItem.Get());
}

void SlotMachineManager::PlaySlotMachine(PlaySlotMachineData data)
{
    // The game may turn the spin down; then the counts, lights and music stay as they are.
    if (!_game || !_game->PlaySlotMachine(std::move(data)))
        return;
    _shownReels = _restingReels = 0;
    _slotEffect->effectSpeed = kFastLights;
    _reelPlaySound = &PlaySound(SoundId::reel_music, true);
}

void SlotMachineManager::WinEffectStart()
{
    if (_reelPlaySound)
        _reelPlaySound->FadeOut(kSoundFade);
    // The first reel to report fades the music. Forgetting it here keeps the later reels from
    // starting the fade again.
    _reelPlaySound = nullptr;
    // With three reels the first two reports end here and the third goes on. Without a game
    // nothing is counted.
    if (!_game || ++_shownReels < _game->Reels().size())
        return;
    _shownReels = 0;
    _winBoardEffect->StartBoardEffect(_game->PlaySlotdata.PayTableIndex);
    _game->ShowResult();
    _slotEffect->OnWinEffect();
    if (_game->PlaySlotdata.WinMoney > 0)
        PlaySound(SoundId::slot_win);
}

void SlotMachineManager::ReelStateStop()
{
    // Counted apart from the shown reels, because a reel without a win rests at once while others
    // may still be showing theirs.
    if (!_game || ++_restingReels < _game->Reels().size())
        return;
    _restingReels = 0;
    _winBoardEffect->EndBoardEffect();
    _slotEffect->effectSpeed = kSlowLights;
    _slotEffect->OFFWinEffect();
    // Comes after the board and the lights are back to normal, so the game ends its spin with the
    // effects already over.
    _game->EndSpin();
}
