#pragma once
#include <functional>
#include <memory>
#include <string>

#include "base/shared/SingletonComponent.h"
#include "engine/core/Maths.h"
#include "engine/sound/SoundSource.h"
#include "ui/SoundId.h"
#include "ui/popup/PopupRecord.h"

class Camera;
class DoOverAgainEventUI;
class EventPopupQueue;
class EventTimeWinLoseBonusUI;
class EventValentinesDayUI;
class IGameSpaceItem;
class IngameLoadingUI;
class IPopup;
class PanGesture;
class PopupTarget;
class RangeGuide;
class SceneLoadingUI;
class TableHudUI;
enum class TextId : int32_t;

// Has pop-ups of its own: a table's view, the slot machine.
class IPopupTargetOwner {
public:
    virtual Ref<PopupTarget> popupTarget() const = 0;

protected:
    ~IPopupTargetOwner() = default;
};

// The common interface as every screen uses it: pop-ups, overlays, clicks, gestures.
//
//   auto* ui = UIManager::Instance();
//   ui->OpenPopupCommon(MsgYesNoPopupData { question, { this, &Shop::OnAnswer } });
//   ui->PlayClickSFX();
//
// It stands in the scene with a touch layer and its gestures: a flick, two pans (tables, then details), a tap.
class UIManager : public SingletonComponent<UIManager> {
public:
    using Result = Delegate<IPopup*>;

    void Init(); // once, after the pop-up manager's

    // --- what Init makes
    SceneObject* commonLayer() const { return _commonLayer.Get(); }
    IngameLoadingUI* ingameLoadingUI() const { return _ingameLoadingUI.Get(); }
    SceneLoadingUI* sceneLoadingUI() const { return _sceneLoadingUI.Get(); }
    SceneObject* reloginObj() const { return _reloginObj.Get(); }
    EventPopupQueue* eventPopupQueue() const { return _eventPopupQueue.Get(); }
    // --- made by folders further down
    std::shared_ptr<RangeGuide> rangeGuide;
    Ref<TableHudUI> tableHudUI;
    Ref<DoOverAgainEventUI> doOverAgainEventUI;
    Ref<EventTimeWinLoseBonusUI> eventTimeWinLoseBonusUI;
    Ref<EventValentinesDayUI> eventValentinesDayUI;
    // A copy of an object file below a parent, for the above.
    static SceneObject& AddOverlay(SceneObject& parent, const std::string& folder, const std::string& asset);

    // --- pop-ups: on the common target, on that of what is in view (a table or the slot machine), a given table's
    RoutineHandle OpenPopupCommon(PopupRecord record, Result onResult = {});
    RoutineHandle OpenPopupCurrentTable(PopupRecord record, Result onResult = {});
    RoutineHandle OpenMessage(TextId text); // with an OK button, on the current table's
    RoutineHandle OpenPopupTable(const IPopupTargetOwner* tableUI, PopupRecord record, Result onResult = {});
    bool IsOpenedPopupCommon(PopupType popupType, bool includeLoadingInProgress) const;
    bool IsOpenedPopupCurrentTable(PopupType popupType, bool includeLoadingInProgress) const;
    bool IsOpenedPopupTable(const IPopupTargetOwner* tableUI, PopupType popupType, bool includeLoadingInProgress) const;
    void CloseAllPopupsCommon(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsCurrentTable(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsTable(
        const IPopupTargetOwner* tableUI, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopups(bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopups(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsExceptFor(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    // The common one in the menu.
    Ref<PopupTarget> GetCurrentTablePopupTarget() const;
    std::function<Ref<PopupTarget>()> findCurrentTableTarget; // set by the tables; none in the menu

    // --- sounds: in a table's space, or heard everywhere alike
    void PlayClickSFX(IGameSpaceItem* space = nullptr);
    void PlayStackingChipsSFX(IGameSpaceItem* space = nullptr);
    SoundSource& PlaySound(SoundId sound, bool looping = false, float delay = 0, IGameSpaceItem* space = nullptr);
    SoundSource& PlayAudioClipRandom(
        const std::string& sfxGroupName, bool looping = false, float delay = 0, IGameSpaceItem* space = nullptr);
    SoundSource& PlayAudioClip(const std::string& bundleName, const std::string& assetName, bool looping = false,
        float delay = 0, IGameSpaceItem* space = nullptr);
    SoundSource& PlayAudioClip(
        Asset<SoundClip> clip, bool looping = false, float delay = 0, IGameSpaceItem* space = nullptr);
    std::function<SoundSource&(IGameSpaceItem&, Asset<SoundClip>, SoundOptions)> playInSpace; // set by the tables

    // --- gestures anywhere on the screen; places in pixels
    Event<Camera*, Vector2, Vector2> onFlicked; // where it ended, where it began
    Event<Camera*, Vector2> onPanStarted, onPanStartedDetail;
    Event<Camera*, Vector2, Vector2> onPanned, onPannedDetail; // start, latest
    Event<Camera*, Vector2, Vector2> onPanCompleted, onPanCompletedDetail; // also after a cancel
    Event<Camera*, Vector2> onTap;

protected:
    void OnAppPause(bool isPause) override;

private:
    struct Pan {
        Vector2 Start, Last; // screen positions
        bool IsStarted = false;
    };
    void InitGestures();
    void Follow(PanGesture& gesture, Pan& pan, Event<Camera*, Vector2>& started,
        Event<Camera*, Vector2, Vector2>& moved, Event<Camera*, Vector2, Vector2>& completed);
    Camera* TouchCamera() const;

    Ref<SceneObject> _commonLayer, _reloginObj;
    Ref<IngameLoadingUI> _ingameLoadingUI;
    Ref<SceneLoadingUI> _sceneLoadingUI;
    Ref<EventPopupQueue> _eventPopupQueue;
    Pan _pan, _panDetail;
};
extern template class SingletonComponent<UIManager>;
