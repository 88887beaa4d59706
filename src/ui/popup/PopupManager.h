#pragma once
#include <deque>
#include <map>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "engine/core/AnyValue.h"
#include "engine/core/ObjectTemplate.h"
#include "ui/popup/OpenedPopups.h"
#include "ui/popup/PopupLayer.h"
#include "ui/popup/PopupRecord.h"

// Opens, closes and finds pop-ups. Most screens ask UIManager, which knows the targets:
//
//   UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { text });
//
// An opening ends with one call of onResult: the pop-up after its OnOpen, or none. Events come in this order: OnOpen,
// onReadyToOpen, onResult, onOpened; onReadyToClose, OnClose, onClosed. Closed pop-ups wait for their next opening.
class PopupManager : public SingletonComponent<PopupManager>, public OpenedPopups {
public:
    using Result = Delegate<IPopup*>;

    // The object with the tweens that every new pop-up gets, or none; the screen behind each pop-up.
    void Init(const Ref<PopupTarget>& defaultTarget, SceneObject* effects, const Asset<ObjectTemplate>& background);
    bool Inited() const { return _inited; }
    // How many of a type may be open on one target, 1 unless set; one more closes the earliest.
    void SetMaxPopupOneTarget(PopupType popupType, int maxPopupCount);
    int GetMaxCountOneTarget(PopupType popupType) const;
    int GetReservedCount(PopupType popupType) const;
    static int StartDepth(); // of all panels of pop-ups

    Event<IPopup&> onOpened, onClosed, onReadyToOpen, onReadyToClose;
    Event<PopupTarget&> onAttachPopupTarget, onDetachPopupTarget;

    // --- opening; the routine ends when onResult was called
    RoutineHandle OpenPopup(PopupType popupType, AnyValue data = {}, AnyValue subData = {}, Result onResult = {});
    RoutineHandle OpenPopupTarget(const Ref<PopupTarget>& target, PopupType popupType, AnyValue data = {},
        AnyValue subData = {}, Result onResult = {});
    RoutineHandle OpenPopupTarget(const Ref<PopupTarget>& target, PopupRecord record, Result onResult = {});

    // --- closing, at once; includeLoadingInProgress also stops those from opening that still load
    void ClosePopup(Ref<IPopup> popup);
    void CloseAllPopups(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsTarget(
        const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsWithAllTargets(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsWithoutDefaultTarget(
        PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsExceptFor(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);
    void CloseAllPopupsTargetExceptFor(
        const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable);

    // --- called by targets and pop-ups themselves
    void AttachPopupTarget(const Ref<PopupTarget>& target);
    void DetachPopupTarget(const Ref<PopupTarget>& target);
    bool IsExistPopupTarget(const Ref<PopupTarget>& target) const;
    void OnDestroyPopup(const Ref<IPopup>& popup);

private:
    struct Job {
        Ref<IPopup> Popup;
        RoutineHandle Routine;
    };

    Routine OpenPopupConcretely(
        Ref<PopupTarget> target, PopupType popupType, AnyValue data, AnyValue subData, Result onResult);
    RoutineOf<Ref<IPopup>> MakePopup(std::shared_ptr<BackgroundCreatingData> loading);
    RoutineOf<Ref<IPopup>> CreatePopup(PopupType popupType);
    void AddDefaultPopupEffects(IPopup& popup) const;
    Ref<IPopup> TakeReserved(PopupType popupType);
    int GetNextDepth(PopupLayer layer) const;
    void Play(const Ref<IPopup>& popup, Routine routine);
    void StopJobs(const Ref<IPopup>& popup);
    Routine BeginOpenHandler(Ref<IPopup> popup);
    Routine BeginCloseHandler(Ref<IPopup> popup);
    void OptimizeReservedPopup(PopupType popupType);
    void CloseAll(const Which& which, bool includeLoadingInProgress, bool includeNotClosable);

    Asset<ObjectTemplate> _popupBackground;
    Ref<SceneObject> _popupEffects;
    std::map<PopupType, std::deque<Ref<IPopup>>> _reservedPopupList; // the oldest first
    std::vector<Ref<IPopup>> _closingPopupList;
    std::map<PopupType, int> _maxPopupOneTarget;
    std::vector<Ref<PopupTarget>> _popupTargets;
    std::vector<Job> _jobs; // opening and closing effects that run
    bool _inited = false;
};
extern template class SingletonComponent<PopupManager>;

// The open pop-ups of a class, on whatever target, in the order of opening:
//
//   for (ShopPopup* shop : OpenPopups<ShopPopup>())
//       shop->ReloadPacks();
template <class Popup> std::vector<Popup*> OpenPopups()
{
    std::vector<Popup*> found;
    for (IPopup* popup : PopupManager::Instance()->GetOpenedPopupsAllTargets(PopupTypeOf<typename Popup::Data>())) {
        if (auto* const one = dynamic_cast<Popup*>(popup))
            found.push_back(one);
    }
    return found;
}
