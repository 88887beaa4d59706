/*
 * Answers questions about the open pop-ups from the list of them and, where asked, from those
 * still loading. Counting goes through Count and looking up through Find, both of which take a
 * test of target and type; touch tests walk the list directly. Forms that name no target and don't
 * ask for all pass on the default one. Counts and look-ups for one target first go through IsNone,
 * which logs a null target, and then answer false, zero, null or empty. Nothing here changes the
 * lists.
 */
#include "ui/popup/OpenedPopups.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"

// The two aren't interchangeable: None matches everything only as the type asked for, not as the
// pop-up's own.
bool OpenedPopups::IsOf(PopupType type, PopupType asked) { return asked == PopupType::None || type == asked; }

bool OpenedPopups::IsNone(const Ref<PopupTarget>& target, const char* where)
{
    if (!target)
        LogWriter::WriteErrorAll("[PopupManager] parent is null in {}", where);
    return !target;
}

int OpenedPopups::Count(const Which& which, bool includeLoadingInProgress) const
{
    int count = int(Find(which).size());
    // Adding a bool adds 1 or 0. With two matching pop-ups open and one loading, the count is 3
    // with includeLoadingInProgress and 2 without.
    for (const auto& loading : _backgroundCreator)
        count += includeLoadingInProgress && which(loading->popupTarget, loading->popupType);
    return count;
}

std::vector<IPopup*> OpenedPopups::Find(const Which& which) const
{
    // The result is a list of its own, so opening or closing pop-ups later doesn't disturb a
    // caller that walks it. Its bare pointers don't keep the pop-ups alive.
    std::vector<IPopup*> found;
    for (const Ref<IPopup>& popup : _openedPopupList) {
        if (which(popup->popupTarget, popup->popupType()))
            found.push_back(popup.Get());
    }
    return found;
}

bool OpenedPopups::IsOpenedPopup(const Ref<IPopup>& popup) const
{
    return std::find(_openedPopupList.begin(), _openedPopupList.end(), popup) != _openedPopupList.end();
}

bool OpenedPopups::IsOpenedPopup(PopupType popupType, bool includeLoadingInProgress) const
{
    return IsOpenedPopupTarget(_popupDefaultTarget, popupType, includeLoadingInProgress);
}

bool OpenedPopups::IsOpenedPopupTarget(
    const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress) const
{
    // The null check comes first, so a null target is logged once, under this name, and the check
    // in GetOpenedCountTarget isn't reached.
    return !IsNone(target, "IsOpenedPopupTarget with popupType")
        && GetOpenedCountTarget(target, popupType, includeLoadingInProgress) > 0;
}

bool OpenedPopups::IsOpenedPopupAllTargets(PopupType popupType, bool includeLoadingInProgress) const
{
    return GetOpenedCountAllTargets(popupType, includeLoadingInProgress) > 0;
}

int OpenedPopups::GetOpenedCount(PopupType popupType, bool includeLoadingInProgress) const
{
    return GetOpenedCountTarget(_popupDefaultTarget, popupType, includeLoadingInProgress);
}

int OpenedPopups::GetOpenedCountTarget(
    const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress) const
{
    if (IsNone(target, "GetOpenedCountTarget"))
        return 0;
    return Count([&](const auto& on, PopupType type) { return on == target && IsOf(type, popupType); },
        includeLoadingInProgress);
}

int OpenedPopups::GetOpenedCountAllTargets(PopupType popupType, bool includeLoadingInProgress) const
{
    return Count([&](const auto&, PopupType type) { return IsOf(type, popupType); }, includeLoadingInProgress);
}

IPopup* OpenedPopups::GetTopPopup(bool includeNotClosable) const
{
    return GetTopPopupTarget(_popupDefaultTarget, includeNotClosable);
}

IPopup* OpenedPopups::GetTopPopupTarget(const Ref<PopupTarget>& target, bool includeNotClosable) const
{
    if (IsNone(target, "GetTopPopup"))
        return nullptr;
    // Depth decides, not the order of opening. With closable pop-ups at depths 10 and 20 and one
    // at 30 that isn't closable, the answer is the one at 20, or the one at 30 with
    // includeNotClosable. At equal depths the earlier opened stays, as only a greater depth
    // replaces it.
    IPopup* top = nullptr;
    for (IPopup* popup : Find([&](const auto&on, PopupType) { return on == target; })) {
        if ((popup->IsClosable() || includeNotClosable) && (!top || popup->popupDepth() > top->popupDepth()))
            top = popup;
    }
    return top;
}

// Relies on Find keeping the order of opening; null when nothing was found.
static IPopup* FirstOf(const std::vector<IPopup*>& popups) { return popups.empty() ? nullptr : popups.front(); }

IPopup* OpenedPopups::GetOpenedFirstPopup(PopupType type) const
{
    return GetOpenedFirstPopupTarget(_popupDefaultTarget, type);
}

IPopup* OpenedPopups::GetOpenedFirstPopupTarget(const Ref<PopupTarget>& target, PopupType type) const
{
    return IsNone(target, "GetOpenedPopup") ? nullptr : FirstOf(GetOpenedPopupsTarget(target, type));
}

IPopup* OpenedPopups::GetOpenedFirstPopupAllTargets(PopupType type) const
{
    return FirstOf(GetOpenedPopupsAllTargets(type));
}

std::vector<IPopup*> OpenedPopups::GetOpenedPopups(PopupType type) const
{
    return GetOpenedPopupsTarget(_popupDefaultTarget, type);
}

std::vector<IPopup*> OpenedPopups::GetOpenedPopupsTarget(const Ref<PopupTarget>& target, PopupType type) const
{
    if (IsNone(target, "GetOpenedPopupsTarget"))
        return {};
    // Compared without IsOf, so None finds just pop-ups whose own type is None, unlike in the
    // counts.
    return Find([&](const auto& on, PopupType popupType) { return on == target && popupType == type; });
}

std::vector<IPopup*> OpenedPopups::GetOpenedPopupsAllTargets(PopupType type) const
{
    return Find([&](const auto&, PopupType popupType) { return popupType == type; });
}

bool OpenedPopups::IsContainedInPopup(const IPopup& popup, Vector2 screenPosition) const
{
    return popup.IsContainedInPopupArea(screenPosition);
}

bool OpenedPopups::IsContainedInPopupsTarget(const Ref<PopupTarget>& target, Vector2 screenPosition) const
{
    // Pop-ups still loading take no part, since only the opened list is walked; the search stops
    // at the first hit.
    return std::any_of(_openedPopupList.begin(), _openedPopupList.end(), [&](const Ref<IPopup>& popup) {
        return popup->popupTarget == target && popup->IsContainedInPopupArea(screenPosition);
    });
}

bool OpenedPopups::IsContainedInAllPopupsAllTargets(Vector2 screenPosition) const
{
    return std::any_of(_openedPopupList.begin(), _openedPopupList.end(),
        [&](const Ref<IPopup>& popup) { return popup->IsContainedInPopupArea(screenPosition); });
}
