/*
 * Moves pop-ups through a cycle of opening, closing and reuse. OpenPopupTarget makes room on the
 * target; a routine then takes a waiting pop-up or loads a new one, sets its depth, lists it as
 * open and hands it its data. ClosePopup moves it to the closing list, plays its effect and puts
 * it in the reserve of its type, where the next opening finds it. A pop-up hangs below a
 * background object of its own, so what hides, moves or destroys the background does so to both.
 * Init has to come first, and a pop-up only shows on an attached target.
 */
#include "ui/popup/PopupManager.h"

#include <algorithm>

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Panel.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Tweens.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupInstantFactory.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"

template class SingletonComponent<PopupManager>;

// Layers start this far apart: with a start depth of 0, Normal begins at 100, Important at 200 and
// Top at 900.
static constexpr int kDepthsOfLayer = 100;

// The placement is reset after the change of parent, so that it counts from the new one; the layer
// follows the parent's, since cameras go by layer.
static void MoveBelow(SceneObject& object, SceneObject& parent)
{
    object.SetParent(&parent);
    object.ResetPlacement();
    if (object.Layer() != parent.Layer())
        object.SetLayer(parent.Layer());
}

// --- set-up

void PopupManager::Init(
    const Ref<PopupTarget>& defaultTarget, SceneObject* effects, const Asset<ObjectTemplate>& background)
{
    // This doesn't attach the target. It does so itself when it starts, and until then openings on
    // it end without a pop-up.
    _popupDefaultTarget = defaultTarget;
    _popupBackground = background;
    _popupEffects = effects;
    if (effects)
        effects->SetParent(&defaultTarget->Object());
    _inited = true;
}

int PopupManager::StartDepth()
{
    // 0 as long as the global data isn't loaded.
    return GameScript::globalData ? GameScript::globalData->GetInt("START_POPUP_DEPTH") : 0;
}

void PopupManager::SetMaxPopupOneTarget(PopupType popupType, int maxPopupCount)
{
    _maxPopupOneTarget[popupType] = maxPopupCount;
}

int PopupManager::GetMaxCountOneTarget(PopupType popupType) const
{
    const auto found = _maxPopupOneTarget.find(popupType);
    return found == _maxPopupOneTarget.end() ? 1 : found->second;
}

int PopupManager::GetReservedCount(PopupType popupType) const
{
    // Sums over all types rather than looking one up, because popupType may be None, which stands
    // for any.
    int count = 0;
    for (const auto& [type, reserved] : _reservedPopupList)
        count += IsOf(type, popupType) ? int(reserved.size()) : 0;
    return count;
}

void PopupManager::AttachPopupTarget(const Ref<PopupTarget>& target)
{
    // A second call for the same target changes nothing and raises no event.
    if (IsExistPopupTarget(target))
        return;
    _popupTargets.push_back(target);
    onAttachPopupTarget(*target);
}

void PopupManager::DetachPopupTarget(const Ref<PopupTarget>& target)
{
    if (std::erase(_popupTargets, target) == 0)
        return;
    // What still loads for this target leaves the list, but its routine runs on;
    // OpenPopupConcretely later finds the target gone and gives none.
    std::erase_if(_backgroundCreator, [&](const auto& loading) { return loading->popupTarget == target; });
    onDetachPopupTarget(*target);
}

bool PopupManager::IsExistPopupTarget(const Ref<PopupTarget>& target) const
{
    return std::find(_popupTargets.begin(), _popupTargets.end(), target) != _popupTargets.end();
}

void PopupManager::OnDestroyPopup(const Ref<IPopup>& popup)
{
    // Comes first: a closing effect that went on would put the destroyed pop-up into the reserve.
    StopJobs(popup);
    for (auto& [type, reserved] : _reservedPopupList)
        std::erase(reserved, popup);
    std::erase(_closingPopupList, popup);
    std::erase(_openedPopupList, popup);
}

// --- opening

// Other tables lie beside the screen.
static bool IsInSight(const SceneObject& target)
{
    // Only the target's origin and only its X count. On a screen 1000 wide, 0 is in sight and 1000
    // is not; without a camera for the layer nothing is.
    const Camera* const camera = Camera::ForLayer(target.Layer());
    const Vector2 middle = camera ? camera->ToScreen(target.ToWorld({})).XY() : Vector2();
    return camera && middle.X >= 0 && middle.X < float(ScreenInfo::Width());
}

RoutineHandle PopupManager::OpenPopup(PopupType popupType, AnyValue data, AnyValue subData, Result onResult)
{
    return OpenPopupTarget(_popupDefaultTarget, popupType, std::move(data), std::move(subData), std::move(onResult));
}

RoutineHandle PopupManager::OpenPopupTarget(const Ref<PopupTarget>& target, PopupRecord record, Result onResult)
{
    return OpenPopupTarget(target, record.Popup, std::move(record.Data), {}, std::move(onResult));
}

RoutineHandle PopupManager::OpenPopupTarget(
    const Ref<PopupTarget>& target, PopupType popupType, AnyValue data, AnyValue subData, Result onResult)
{
    if (IsNone(target, "OpenPopupTarget")) {
        onResult(nullptr);
        return {};
    }
    const std::vector<IPopup*> opened = GetOpenedPopupsTarget(target, popupType);
    // Leaves room for the new one: with a limit of 1 and one open, 1 - 1 + 1 = 1 is closed; with a
    // limit of 3 and one open the result is -1 and the loop does nothing.
    const int tooMany = int(opened.size()) - GetMaxCountOneTarget(popupType) + 1;
    for (int i = 0; i < tooMany; ++i)
        ClosePopup(opened[size_t(i)]);
    return StartRoutine(
        OpenPopupConcretely(target, popupType, std::move(data), std::move(subData), std::move(onResult)));
}

// Each way out calls onResult once. The parameters are values, not references, because the routine
// outlives the call that started it.
Routine PopupManager::OpenPopupConcretely(
    Ref<PopupTarget> target, PopupType popupType, AnyValue data, AnyValue subData, Result onResult)
{
    if (IsNone(target, "OpenPopupConcretely")) { // the closing of another one may have ended it
        onResult(nullptr);
        co_return;
    }
    // CloseAll can set cancelled only while MakePopup has this in _backgroundCreator; an opening
    // from the reserve never gets there.
    const auto loading = std::make_shared<BackgroundCreatingData>(target, popupType);
    Ref<IPopup> popup = TakeReserved(popupType);
    if (popup) {
        MoveBelow(popup->popupBackground->Object(), target->Object());
    } else {
        popup = co_await MakePopup(loading);
        if (!popup) {
            onResult(nullptr);
            co_return;
        }
    }
    const Ref<IPopupBackground> background = popup->popupBackground;
    // Set at each opening, since MoveBelow has reset the placement of a reused background.
    background->Object().SetLocalScale(Vector3::One() * popup->ScaleOnScreen());
    background->OnOpen(); // covers the screen at this scale
    // ClosePopup doesn't stop an opening effect, so a reused pop-up may still have one running. It
    // would take the new opening for its own and raise onOpened a second time.
    StopJobs(popup);

    // Taken before the pop-up is listed as open, so its depth from an earlier opening doesn't
    // count. The background gets this depth and the pop-up the next, such as 100 and 101.
    const int depth = GetNextDepth(popup->popupLayer());
    background->Object().GetOrAddComponent<Panel>().SetDepth(depth);
    popup->SetPopupDepth(depth + 1);
    popup->Object().GetOrAddComponent<Panel>().SetDepth(depth + 1);

    // Cancelled, or its target has gone while it loaded. The finished pop-up isn't thrown away but
    // waits, hidden, for the next opening of its type.
    if (loading->cancelled || !IsExistPopupTarget(target)) {
        background->Object().SetActive(false);
        _reservedPopupList[popupType].push_back(popup);
        onResult(nullptr);
        co_return;
    }
    // Must come before OnOpen: a pop-up may close itself there, and ClosePopup ignores one that
    // isn't listed. ToastPopup also counts itself among the open ones.
    _openedPopupList.push_back(popup);
    popup->ReadyOpen(target, background);
    background->Object().SetActive(true);
    if (!PopupInstantFactory::IsNotice(popupType) && IsInSight(target->Object()))
        Input::Get().Select(nullptr); // or the player types on below it
    try {
        popup->OnOpen(data, subData);
    } catch (...) {
        // What it shows would be half of it, or another one's.
        ReportCurrentException();
        ClosePopup(popup);
        onResult(nullptr);
        co_return;
    }
    LogWriter::WriteInfoAll("[PopupManager] Popup {} is opened", PopupType_CONVERTER::toType(popupType));
    // OnOpen may have closed it already; then there is no opening effect, though onResult still
    // gets the pop-up.
    if (IsOpenedPopup(popup))
        Play(popup, BeginOpenHandler(popup));
    onResult(popup.Get());
}

// Takes the one that has waited longest, and drops those already destroyed on the way. None when
// the reserve is empty.
Ref<IPopup> PopupManager::TakeReserved(PopupType popupType)
{
    std::deque<Ref<IPopup>>& reserved = _reservedPopupList[popupType];
    while (!reserved.empty()) {
        const Ref<IPopup> popup = reserved.front();
        reserved.pop_front();
        if (!popup->Object().IsDestroyed()) // with its target, later in this frame
            return popup;
    }
    return nullptr;
}

// A new one on a background of its own, which shows that it loads. None when that fails, or when the target goes away
// meanwhile, and the background with it.
RoutineOf<Ref<IPopup>> PopupManager::MakePopup(std::shared_ptr<BackgroundCreatingData> loading)
{
    const Ref<IPopupBackground> background =
        _popupBackground->Instantiate(&loading->popupTarget->Object()).GetComponent<IPopupBackground>();
    // A notice gets no loading screen, as it must not come between the player and his game.
    if (!PopupInstantFactory::IsNotice(loading->popupType)) {
        background->OnReadyLoad();
        background->OnOpen();
    }
    background->Object().SetName({});

    // Listed only while it loads, so that CloseAll can find and cancel it.
    _backgroundCreator.push_back(loading);
    const Ref<IPopup> popup = co_await CreatePopup(loading->popupType);
    std::erase(_backgroundCreator, loading);

    // The wait may have taken many frames, in which the target can have been destroyed along with
    // this background.
    const bool isThere = background && !background->Object().IsDestroyed();
    if (popup && isThere) {
        background->OnFinishLoad();
        background->Object().SetName(popup->Object().Name());
        // From here on the two belong together: the rest of the code reaches the background
        // through the pop-up and destroys both by destroying the background.
        popup->popupBackground = background;
        MoveBelow(popup->Object(), background->Object());
        co_return popup;
    }
    // Not yet below the background, so it has to be destroyed by itself.
    if (popup)
        popup->Object().Destroy();
    else
        LogWriter::WriteErrorAll("error in OpenPopupConcretely: {}", PopupType_CONVERTER::toType(loading->popupType));
    if (isThere)
        background->Object().Destroy();
    co_return nullptr;
}

RoutineOf<Ref<IPopup>> PopupManager::CreatePopup(PopupType popupType)
{
    const Ref<SceneObject> made = co_await PopupInstantFactory::Instantiate(popupType);
    IPopup* popup = made ? made->GetComponent<IPopup>() : nullptr;
    if (popup) {
        // The factory gives it inactive. It stays active from now on; showing and hiding is done
        // on its background.
        made->SetActive(true);
        AddDefaultPopupEffects(*popup);
    } else {
        LogWriter::WriteErrorAll("error in CreatePopup: {}", PopupType_CONVERTER::toType(popupType));
        // An object without an IPopup is of no use to anyone and would otherwise stay in the
        // scene.
        if (made)
            made->Destroy();
    }
    co_return popup;
}

// Gives none when the model isn't a T, so the caller can try one type after the other. From and To
// differ in type between tweens, hence the template.
template <class T> static Tween* CopyTween(Tween* from, SceneObject& object)
{
    const T* model = dynamic_cast<T*>(from);
    if (!model)
        return nullptr;
    T& copy = object.AddComponent<T>();
    // Disabled before its values are set, so that it doesn't play by itself.
    copy.SetEnabled(false);
    copy.Shape = model->Shape;
    copy.Delay = model->Delay;
    copy.Duration = model->Duration;
    copy.Group = model->Group;
    copy.IgnoresTimeScale = model->IgnoresTimeScale;
    copy.From = model->From;
    copy.To = model->To;
    return &copy;
}

void PopupManager::AddDefaultPopupEffects(IPopup& popup) const
{
    std::vector<Tween*> effects;
    // Without an effects object the pop-up gets an empty list. Tweens of other types than the
    // three below are passed over.
    for (Tween* model : _popupEffects ? _popupEffects->GetComponents<Tween>() : std::vector<Tween*>()) {
        Tween* copy = CopyTween<TweenScale>(model, popup.Object());
        if (!copy)
            copy = CopyTween<TweenAlpha>(model, popup.Object());
        if (!copy)
            copy = CopyTween<TweenPosition>(model, popup.Object());
        if (copy)
            effects.push_back(copy);
    }
    popup.SetDefaultPopupEffects(effects);
}

// Above all that is open in the layer; what is closing doesn't count.
int PopupManager::GetNextDepth(PopupLayer layer) const
{
    int highest = -1;
    for (const Ref<IPopup>& popup : _openedPopupList) {
        if (popup->popupLayer() == layer)
            highest = std::max(highest, popup->GetLastDepthOfPanel());
    }
    // With a highest panel at 105 the next background gets 106. An empty layer begins at its own
    // base, for Important the start depth + 200.
    return highest < 0 ? StartDepth() + int(layer) * kDepthsOfLayer : highest + 1;
}

Routine PopupManager::BeginOpenHandler(Ref<IPopup> popup)
{
    onReadyToOpen(*popup);
    // A listener may have closed it just now; then its opening effect must not start.
    if (!IsOpenedPopup(popup))
        co_return;
    co_await popup->BeginOpen();
    if (IsOpenedPopup(popup)) // not closed meanwhile
        onOpened(*popup);
}

// --- effects that run

void PopupManager::Play(const Ref<IPopup>& popup, Routine routine)
{
    // Finished routines are cleared out here, at the next start, and not when they end.
    std::erase_if(_jobs, [](const Job& job) { return !job.Routine; });
    if (const RoutineHandle running = StartRoutine(std::move(routine)))
        _jobs.push_back({ popup, running });
}

void PopupManager::StopJobs(const Ref<IPopup>& popup)
{
    // Goes over a copy, so that a change to _jobs while a routine stops can't upset the loop.
    for (const Job& job : std::vector(_jobs)) {
        if (job.Popup == popup)
            StopRoutine(job.Routine);
    }
    std::erase_if(_jobs, [&](const Job& job) { return job.Popup == popup; });
}

// --- closing

void PopupManager::ClosePopup(Ref<IPopup> popup)
{
    // Closing twice is harmless: the second call finds nothing to erase. The parameter is a Ref by
    // value, so it holds even if the caller passed an element of this very list.
    if (std::erase(_openedPopupList, popup) == 0)
        return;
    _closingPopupList.push_back(popup);
    popup->ReadyClose();
    Play(popup, BeginCloseHandler(popup));
}

Routine PopupManager::BeginCloseHandler(Ref<IPopup> popup)
{
    onReadyToClose(*popup);
    // Cleared at each closing, or a reused pop-up would carry over what belonged to its last
    // opening.
    popup->whileOpen.Clear();
    // A fault in the pop-up's own part doesn't keep it on the screen.
    try {
        popup->OnClose();
        co_await popup->BeginClose();
    } catch (...) {
        ReportCurrentException();
    }
    const PopupType popupType = popup->popupType();
    popup->popupBackground->Object().SetActive(false);
    std::erase(_closingPopupList, popup);
    // Reserved before onClosed, so a listener that opens the same type at once can already get
    // this one.
    _reservedPopupList[popupType].push_back(popup);
    LogWriter::WriteInfoAll("[PopupManager] Popup {} is closed", PopupType_CONVERTER::toType(popupType));
    onClosed(*popup);
    OptimizeReservedPopup(popupType);
}

// Keeps as many as may still be opened, and one to take the place of a pop-up that closes.
void PopupManager::OptimizeReservedPopup(PopupType popupType)
{
    std::deque<Ref<IPopup>>& reserved = _reservedPopupList[popupType];
    // With a limit of 1, three targets and one pop-up open, most is 4 and kept is 3; of five in
    // reserve the two oldest go. The max with 0 serves when more are open than most allows.
    const int most = GetMaxCountOneTarget(popupType) * int(_popupTargets.size()) + 1;
    const int kept = std::max(most - GetOpenedCountAllTargets(popupType, false), 0);
    while (int(reserved.size()) > kept) {
        reserved.front()->popupBackground->Object().Destroy();
        reserved.pop_front();
    }
}

void PopupManager::CloseAll(const Which& which, bool includeLoadingInProgress, bool includeNotClosable)
{
    for (const auto& loading : _backgroundCreator) {
        // Only marks it. The loading runs to its end, and OpenPopupConcretely then puts the result
        // into the reserve; IsClosable isn't asked here.
        if (includeLoadingInProgress && which(loading->popupTarget, loading->popupType))
            loading->cancelled = true;
    }
    for (IPopup* popup : Find(which)) {
        if (popup->IsClosable() || includeNotClosable)
            ClosePopup(popup);
    }
}

void PopupManager::CloseAllPopups(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    CloseAllPopupsTarget(_popupDefaultTarget, popupType, includeLoadingInProgress, includeNotClosable);
}

void PopupManager::CloseAllPopupsTarget(
    const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    // Without a target nothing is closed. The type None matches all types.
    if (!IsNone(target, "CloseAllPopupsTarget"))
        CloseAll([&](const auto& on, PopupType type) { return on == target && IsOf(type, popupType); },
            includeLoadingInProgress, includeNotClosable);
}

void PopupManager::CloseAllPopupsWithAllTargets(
    PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    CloseAll([&](const auto&, PopupType type) { return IsOf(type, popupType); }, includeLoadingInProgress,
        includeNotClosable);
}

void PopupManager::CloseAllPopupsWithoutDefaultTarget(
    PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    CloseAll([&](const auto& on, PopupType type) { return on != _popupDefaultTarget && IsOf(type, popupType); },
        includeLoadingInProgress, includeNotClosable);
}

void PopupManager::CloseAllPopupsExceptFor(PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    // Compares the values themselves, not with IsOf: None spares no type here, so everything that
    // may be closed is.
    CloseAll(
        [&](const auto&, PopupType type) { return type != popupType; }, includeLoadingInProgress, includeNotClosable);
}

void PopupManager::CloseAllPopupsTargetExceptFor(
    const Ref<PopupTarget>& target, PopupType popupType, bool includeLoadingInProgress, bool includeNotClosable)
{
    CloseAll([&](const auto& on, PopupType type) { return on == target && type != popupType; },
        includeLoadingInProgress, includeNotClosable);
}
