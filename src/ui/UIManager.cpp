/*
 * Gives the screens one door to pop-ups, sounds and gestures. Init comes first: it finds the
 * common layer, sets up what stands on it, connects the gestures and loads the clicks. Pop-up
 * calls choose a target and leave the work to PopupManager, while the sound calls narrow down to
 * one clip and end in the last PlayAudioClip. Touches go from the gesture components through the
 * handlers made here to the public events. Tables plug in through two hooks,
 * findCurrentTableTarget and playInSpace, and either may be unset.
 */
#include "ui/UIManager.h"

#include "base/resource/ResourceLoader.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/FlickGesture.h"
#include "engine/view/PanGesture.h"
#include "engine/view/TapGesture.h"
#include "engine/view/TouchLayer.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/screen/IngameLoadingUI.h"
#include "ui/screen/SceneLoadingUI.h"

template class SingletonComponent<UIManager>;

static constexpr const char *kCommonLayer = "/holdemgame/ui/popupCamera/common_ui", *kClicks = "click";

void UIManager::Init()
{
    // The layer is found before anything else, because both loading screens and the relogin
    // overlay are built on it; without it Init throws and leaves the rest unmade.
    _commonLayer = App::Get().FindObject(kCommonLayer);
    if (!_commonLayer)
        throw std::runtime_error(std::string("there is no object ") + kCommonLayer);
    _ingameLoadingUI = &Object().GetOrAddComponent<IngameLoadingUI>();
    _ingameLoadingUI->Init(*_commonLayer);
    _sceneLoadingUI = &Object().GetOrAddComponent<SceneLoadingUI>();
    _sceneLoadingUI->Init(*_commonLayer);
    _eventPopupQueue = &Object().GetOrAddComponent<EventPopupQueue>();
    _reloginObj = &AddOverlay(*_commonLayer, "base/object/common", "relogining");
    // Hidden until a login is repeated: EventPopupQueue::CanOpen holds its pop-ups back while this
    // object is active.
    _reloginObj->SetActive(false);
    InitGestures();
    // Five clips share one group, from which PlayClickSFX has one picked per click.
    for (const char* click : { "click1", "click2", "click3", "click4", "click5" })
        SoundManager::Get().AddToGroup(kClicks, ResourceLoader::Instance()->Load<SoundClip>("base/sound", click));
}

SceneObject& UIManager::AddOverlay(SceneObject& parent, const std::string& folder, const std::string& asset)
{
    return ResourceLoader::Instance()->Load<ObjectTemplate>(folder, asset)->Instantiate(&parent);
}

// --- pop-ups

static Ref<PopupTarget> TargetOf(const IPopupTargetOwner* tableUI)
{
    // Without an owner the target is null, and it goes to the pop-up manager like that.
    return tableUI ? tableUI->popupTarget() : nullptr;
}

Ref<PopupTarget> UIManager::GetCurrentTablePopupTarget() const
{
    // Two cases end at the common target: no hook is set, or the hook finds no table.
    const Ref<PopupTarget> target = findCurrentTableTarget ? findCurrentTableTarget() : nullptr;
    return target ? target : PopupManager::Instance()->popupDefaultTarget();
}

RoutineHandle UIManager::OpenPopupCommon(PopupRecord record, Result onResult)
{
    return PopupManager::Instance()->OpenPopupTarget(
        PopupManager::Instance()->popupDefaultTarget(), std::move(record), std::move(onResult));
}

RoutineHandle UIManager::OpenPopupCurrentTable(PopupRecord record, Result onResult)
{
    // The target is looked up at the time of the call, so the pop-up belongs to the table that is
    // current now.
    return PopupManager::Instance()->OpenPopupTarget(
        GetCurrentTablePopupTarget(), std::move(record), std::move(onResult));
}

RoutineHandle UIManager::OpenMessage(TextId text) { return OpenPopupCurrentTable(MsgOkPopupData { Text(text) }); }

RoutineHandle UIManager::OpenPopupTable(const IPopupTargetOwner* tableUI, PopupRecord record, Result onResult)
{
    return PopupManager::Instance()->OpenPopupTarget(TargetOf(tableUI), std::move(record), std::move(onResult));
}

bool UIManager::IsOpenedPopupCommon(PopupType popupType, bool includeLoadingInProgress) const
{
    return PopupManager::Instance()->IsOpenedPopup(popupType, includeLoadingInProgress);
}

bool UIManager::IsOpenedPopupCurrentTable(PopupType popupType, bool includeLoadingInProgress) const
{
    // Asks about one target, whereas CloseAllPopups further down goes through the targets of every
    // table as well as the common one.
    return PopupManager::Instance()->IsOpenedPopupTarget(
        GetCurrentTablePopupTarget(), popupType, includeLoadingInProgress);
}

bool UIManager::IsOpenedPopupTable(
    const IPopupTargetOwner* tableUI, PopupType popupType, bool includeLoadingInProgress) const
{
    return PopupManager::Instance()->IsOpenedPopupTarget(TargetOf(tableUI), popupType, includeLoadingInProgress);
}

void UIManager::CloseAllPopupsCommon(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    PopupManager::Instance()->CloseAllPopups(popupType, includeLoadingInProgress, includeNotClosable);
}

void UIManager::CloseAllPopupsCurrentTable(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    PopupManager::Instance()->CloseAllPopupsTarget(
        GetCurrentTablePopupTarget(), popupType, includeLoadingInProgress, includeNotClosable);
}

void UIManager::CloseAllPopupsTable(
    const IPopupTargetOwner* tableUI, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    PopupManager::Instance()->CloseAllPopupsTarget(
        TargetOf(tableUI), popupType, includeLoadingInProgress, includeNotClosable);
}

void UIManager::CloseAllPopups(bool includeLoadingInProgress, bool includeNotClosable)
{
    // None stands for no particular type, so the pop-ups aren't narrowed down by type.
    CloseAllPopups(PopupType::None, includeLoadingInProgress, includeNotClosable);
}

void UIManager::CloseAllPopups(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    PopupManager::Instance()->CloseAllPopupsWithAllTargets(popupType, includeLoadingInProgress, includeNotClosable);
}

void UIManager::CloseAllPopupsExceptFor(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    PopupManager::Instance()->CloseAllPopupsExceptFor(popupType, includeLoadingInProgress, includeNotClosable);
}

// --- sounds

void UIManager::PlayClickSFX(IGameSpaceItem* space) { PlayAudioClipRandom(kClicks, false, 0, space); }

void UIManager::PlayStackingChipsSFX(IGameSpaceItem* space) { PlaySound(SoundId::stacking_chips, false, 0, space); }

SoundSource& UIManager::PlaySound(SoundId sound, bool looping, float delay, IGameSpaceItem* space)
{
    // The enumerator's name is the asset's name: SoundId::check loads "check" from base/sound.
    // Renaming a member therefore means renaming its file.
    return PlayAudioClip("base/sound", EnumName(sound), looping, delay, space);
}

SoundSource& UIManager::PlayAudioClipRandom(
    const std::string& sfxGroupName, bool looping, float delay, IGameSpaceItem* space)
{
    // The group must have been filled with AddToGroup before; Init does so for the clicks.
    return PlayAudioClip(SoundManager::Get().PickFrom(sfxGroupName), looping, delay, space);
}

SoundSource& UIManager::PlayAudioClip(
    const std::string& bundleName, const std::string& assetName, bool looping, float delay, IGameSpaceItem* space)
{
    return PlayAudioClip(ResourceLoader::Instance()->Load<SoundClip>(bundleName, assetName), looping, delay, space);
}

SoundSource& UIManager::PlayAudioClip(Asset<SoundClip> clip, bool looping, float delay, IGameSpaceItem* space)
{
    const SoundOptions options { .Loops = looping, .Delay = delay };
    // Both are needed, a space and the tables' hook. With a space but no hook the clip is played
    // as an ordinary effect.
    if (space && playInSpace)
        return playInSpace(*space, std::move(clip), options);
    return SoundManager::Get().PlayEffect(std::move(clip), options);
}

// --- gestures

Camera* UIManager::TouchCamera() const
{
    const TouchLayer* layer = Object().GetComponent<TouchLayer>();
    // Listeners get a null camera if the object has no touch layer.
    return layer ? layer->GetCamera() : nullptr;
}

void UIManager::InitGestures()
{
    if (FlickGesture* flick = Object().GetComponent<FlickGesture>()) {
        // The positions are read when the flick happens, not now, hence the captured gesture. The
        // end comes first, then the beginning.
        flick->Flicked.Add(Delegate<>(this,
            [this, flick] { onFlicked(TouchCamera(), flick->ScreenPosition(), flick->PreviousScreenPosition()); }));
    }
    // The order of the PanGesture components on the object decides their roles: the first feeds
    // the plain pan events, the second the detail ones. A gesture that isn't there is left out.
    const auto pans = Object().GetComponents<PanGesture>();
    if (pans.size() > 0)
        Follow(*pans[0], _pan, onPanStarted, onPanned, onPanCompleted);
    if (pans.size() > 1)
        Follow(*pans[1], _panDetail, onPanStartedDetail, onPannedDetail, onPanCompletedDetail);
    if (TapGesture* tap = Object().GetComponent<TapGesture>())
        tap->Tapped.Add(Delegate<>(this, [this, tap] { onTap(TouchCamera(), tap->ScreenPosition()); }));
}

// Turns one gesture's signals into started, moved and completed events, with the pan's state kept
// between them. The handlers outlive this call and hold references, so pan and the events must be
// members, as they are in InitGestures, and not locals.
void UIManager::Follow(PanGesture& gesture, Pan& pan, Event<Camera*, Vector2>& started,
    Event<Camera*, Vector2, Vector2>& moved, Event<Camera*, Vector2, Vector2>& completed)
{
    gesture.Started.Add(Delegate<>(this, [this, &gesture, &pan, &started] {
        // Last begins at the start, so a pan cancelled before it moves completes with two equal
        // positions.
        pan = { gesture.ScreenPosition(), gesture.ScreenPosition(), true };
        started(TouchCamera(), pan.Start);
    }));
    gesture.Moved.Add(Delegate<>(this, [this, &gesture, &pan, &moved] {
        // Start stays put, so listeners get the whole way. A pan from (100, 200) that has reached
        // (160, 200) reports those two points, not the last step.
        pan.Last = gesture.ScreenPosition();
        moved(TouchCamera(), pan.Start, pan.Last);
    }));
    gesture.Completed.Add(Delegate<>(this, [this, &pan, &completed] {
        // Cleared before the event, so that a cancel arriving during or after it doesn't complete
        // the same pan again. The end reported is that of the latest move.
        pan.IsStarted = false;
        completed(TouchCamera(), pan.Start, pan.Last);
    }));
    gesture.Cancelled.Add(Delegate<>(this, [this, &pan, &completed] {
        // A cancel ends a pan for its listeners just as a release does, but only if one is under
        // way. OnAppPause cancels gestures without asking whether they have begun, and the flag
        // keeps those from sending a completion that had no start.
        if (std::exchange(pan.IsStarted, false))
            completed(TouchCamera(), pan.Start, pan.Last);
    }));
}

// A movement that was under way when the game left the screen ends now.
void UIManager::OnAppPause(bool isPause)
{
    SingletonComponent::OnAppPause(isPause);
    // The work is done on the return to the game, not on leaving it.
    if (isPause)
        return;
    // For a pan under way this leads to the Cancelled handler in Follow, which sends the completed
    // event with the last known position.
    for (Gesture* gesture : Object().GetComponentsBelow<Gesture>(true))
        gesture->Cancel();
}
