#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Entity.h"
#include "engine/core/Maths.h"

class IPopup;
class PopupTarget;
enum class PopupType : int;

// What PopupManager knows of its open pop-ups. Each question can be asked of the common target, of a given one, or of
// all; the type None stands for every type, except where pop-ups of one type are looked up.
class OpenedPopups {
public:
    const Ref<PopupTarget>& popupDefaultTarget() const { return _popupDefaultTarget; }

    bool IsOpenedPopup(const Ref<IPopup>& popup) const;
    bool IsOpenedPopup(PopupType popupType, bool includeLoadingInProgress) const;
    bool IsOpenedPopupTarget(const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress) const;
    bool IsOpenedPopupAllTargets(PopupType popupType, bool includeLoadingInProgress) const;
    int GetOpenedCount(PopupType popupType, bool includeLoadingInProgress) const;
    int GetOpenedCountTarget(const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress) const;
    int GetOpenedCountAllTargets(PopupType popupType, bool includeLoadingInProgress) const;
    // The one that is drawn above the others.
    IPopup* GetTopPopup(bool includeNotClosable) const;
    IPopup* GetTopPopupTarget(const Ref<PopupTarget>& target, bool includeNotClosable) const;
    // The earliest opened.
    IPopup* GetOpenedFirstPopup(PopupType type) const;
    IPopup* GetOpenedFirstPopupTarget(const Ref<PopupTarget>& target, PopupType type) const;
    IPopup* GetOpenedFirstPopupAllTargets(PopupType type) const;
    // In the order of opening.
    std::vector<IPopup*> GetOpenedPopups(PopupType type) const;
    std::vector<IPopup*> GetOpenedPopupsTarget(const Ref<PopupTarget>& target, PopupType type) const;
    std::vector<IPopup*> GetOpenedPopupsAllTargets(PopupType type) const;
    bool IsContainedInPopup(const IPopup& popup, Vector2 screenPosition) const;
    bool IsContainedInPopupsTarget(const Ref<PopupTarget>& target, Vector2 screenPosition) const;
    bool IsContainedInAllPopupsAllTargets(Vector2 screenPosition) const;

protected:
    // A pop-up whose object file still loads.
    struct BackgroundCreatingData {
        Ref<PopupTarget> popupTarget;
        PopupType popupType;
        bool cancelled = false;
    };
    using Which = std::function<bool(const Ref<PopupTarget>&, PopupType)>;

    int Count(const Which& which, bool includeLoadingInProgress) const;
    std::vector<IPopup*> Find(const Which& which) const;
    // With a line in the log.
    static bool IsNone(const Ref<PopupTarget>& target, const char* where);
    static bool IsOf(PopupType type, PopupType asked);

    Ref<PopupTarget> _popupDefaultTarget;
    std::vector<Ref<IPopup>> _openedPopupList; // in the order of opening
    std::vector<std::shared_ptr<BackgroundCreatingData>> _backgroundCreator;
};
