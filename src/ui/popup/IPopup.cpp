/*
 * The behaviour that pop-ups share: the depths of their panels, effects on opening and closing,
 * muted touches and the size on tablets. Init collects the panels before the derived class sets
 * itself up in OnInit. ReadyOpen must come before BeginOpen, which uses the background it stores.
 * Close doesn't take the pop-up down itself but asks PopupManager, and OnDestroyed reports to the
 * same manager.
 */
#include "ui/popup/IPopup.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Camera.h"
#include "engine/view/Panel.h"
#include "engine/view/TouchMute.h"
#include "engine/view/Tween.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/ScreenManager.h"

// Things leave faster than they come.
static constexpr float kClosingShare = 0.7f;

void IPopup::Describe(ComponentInfo& info)
{
    info.Field("popupArea", &IPopup::popupArea);
    info.Handler("Close", &IPopup::Close);
}

void IPopup::OnCreated()
{
    Component::OnCreated();
    Object().GetOrAddComponent<Panel>();
}

void IPopup::OnDestroyed()
{
    // The manager may already be gone when the app shuts down.
    if (PopupManager* manager = PopupManager::Instance())
        manager->OnDestroyPopup(this);
    Component::OnDestroyed();
}

void IPopup::Init(PopupType popupType)
{
    _popupType = popupType;
    CollectPanels(Object());
    // From here on the order in the list is what counts, and depths are dealt out from it. Panels
    // of equal depth keep the order in which they were found.
    std::stable_sort(_childPanels.begin(), _childPanels.end(),
        [](const auto& first, const auto& second) { return first->Depth() < second->Depth(); });
    OnInit();
}

void IPopup::ReadyOpen(const Ref<PopupTarget>& target, const Ref<IPopupBackground>& background)
{
    popupTarget = target;
    popupBackground = background;
    TouchMute::Briefly(Object()); // it may come unasked, where the player is about to tap
}

// Taps no longer reach a pop-up that is leaving, and BackKey::ClosePopup doesn't close a muted one
// a second time.
void IPopup::ReadyClose() { Object().GetOrAddComponent<TouchMute>().SetEnabled(true); }

void IPopup::Close()
{
    if (_isClosable)
        PopupManager::Instance()->ClosePopup(this);
}

PopupLayer IPopup::popupLayer() const
{
    // A bad layer is logged but still returned unchanged.
    if (_popupLayer < PopupLayer::Normal || _popupLayer > PopupLayer::Top) {
        LogWriter::WriteInfoAll("[PopupManager] {} is bad Popup Layer. 1 to 9 recommended", int(_popupLayer));
    }
    return _popupLayer;
}

PopupType IPopup::popupType() const
{
    if (_popupType == PopupType::None)
        LogWriter::WriteInfoAll("[PopupManager] invalid Popup Type");
    return _popupType;
}

bool IPopup::IsInView() const
{
    // A pop-up of a table that isn't the current one is open but out of view. In the menu both
    // comparisons are with the same target.
    return popupTarget == PopupManager::Instance()->popupDefaultTarget()
        || popupTarget == UIManager::Instance()->GetCurrentTablePopupTarget();
}

void IPopup::ThrowWithoutRecord() const
{
    throw std::invalid_argument(PopupType_CONVERTER::toType(popupType()) + " was opened without its record");
}

// --- depths

void IPopup::CollectPanels(const SceneObject& object)
{
    for (Panel* panel : object.GetComponentsBelow<Panel>(true)) {
        // A panel that is already listed moves to the end instead of being listed twice.
        std::erase(_childPanels, Ref<Panel>(panel));
        _childPanels.push_back(panel);
    }
}

void IPopup::ReorderChildrenPanelDepth()
{
    // Panels destroyed since the last time drop out first, so that they leave no gap and aren't
    // used.
    std::erase_if(_childPanels, [](const Ref<Panel>& panel) { return !panel; });
    int depth = _popupDepth;
    // Counts up from the pop-up's own depth: at depth 100, three panels get 101, 102 and 103.
    for (const Ref<Panel>& panel : _childPanels)
        panel->SetDepth(++depth);
}

void IPopup::SetPopupDepth(int depth)
{
    _popupDepth = depth;
    ReorderChildrenPanelDepth();
}

int IPopup::GetLastDepthOfPanel() const
{
    // A part that was added later may be gone again.
    const auto last = std::find_if(_childPanels.rbegin(), _childPanels.rend(), [](const auto& panel) { return panel; });
    // The list is in rising order of depth, so the last living panel has the highest; -1 means
    // there is none.
    return last == _childPanels.rend() ? -1 : (*last)->Depth();
}

SceneObject& IPopup::AddChild(SceneObject& parent, const Asset<ObjectTemplate>& file)
{
    SceneObject& child = file->Instantiate(&parent);
    // New panels go to the end of the list and so lie above those that were there before.
    CollectPanels(child);
    ReorderChildrenPanelDepth();
    return child;
}

// --- effects

void IPopup::SetDefaultPopupEffects(const std::vector<Tween*>& effects)
{
    _popupEffects.clear();
    // The full duration is kept apart because PlayEffects overwrites the tween's own. Otherwise
    // closings would add up: 0.7 of the time, then 0.49.
    for (Tween* effect : effects)
        _popupEffects.push_back({ effect, effect->Duration });
}

void IPopup::ResetOpeningPopupEffect()
{
    for (const Effect& effect : _popupEffects)
        effect.Play->Rewind();
}

// Over with the first effect's end; the others may go on.
Routine IPopup::PlayEffects(bool opens)
{
    if (_popupEffects.empty())
        co_return;
    for (const Effect& effect : _popupEffects) {
        // An effect of 0.3 seconds opens in 0.3 and closes in 0.21.
        effect.Play->Duration = opens ? effect.Duration : effect.Duration * kClosingShare;
        // Closing doesn't rewind, so it starts from wherever the effect stands.
        if (opens)
            effect.Play->Rewind();
        effect.Play->Play(opens);
    }
    co_await _popupEffects[0].Play->PlayToEnd(opens);
}

Routine IPopup::BeginOpen()
{
    ResetOpeningPopupEffect();
    // The background runs alongside and isn't waited for; the pop-up's own effect decides when the
    // opening is over.
    StartRoutine(popupBackground->BeginOpen());
    co_await PlayDefaultOpeningPopupEffect();
}

Routine IPopup::BeginClose()
{
    StartRoutine(popupBackground->BeginClose());
    co_await PlayDefaultClosingPopupEffect();
}

void IPopup::SetVisible(bool isVisible)
{
    // Visibility is read from and written to the background's panel. Without one, nothing happens.
    Panel* screen = popupBackground ? popupBackground->Object().GetComponent<Panel>() : nullptr;
    if (!screen)
        return;
    // Tested before the alpha is set below, so the opening plays again for a hidden pop-up but not
    // for one already in view.
    if (isVisible && screen->Alpha() == 0)
        StartRoutine(BeginOpen());
    screen->SetAlpha(isVisible ? 1 : 0);
}

float IPopup::ScaleOnScreen() const
{
    static constexpr float kMargin = 20, kDrawnSize = 1.25f; // interface units at both sides together
    const ScreenManager& screen = *ScreenManager::Instance();
    if (!screen.IsTablet() || !popupArea)
        return 1;
    const float room = screen.baseMobileScreenSize().X - kMargin;
    // Enlarges up to the room there is, and never shrinks. On a base width of 1000 a pop-up 900
    // wide gets 980 / 900, about 1.09; one of 700 stops at 1.25, and one of 1100 stays at 1.
    return std::clamp(room / float(popupArea->Width()), 1.0f, kDrawnSize);
}

// --- touches

bool IPopup::IsContainedInPopupArea(Vector2 screenPosition) const
{
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!popupArea || !camera)
        return false;
    const auto corners = popupArea->WorldCorners();
    // Two opposite corners are enough to span the rectangle on the screen.
    const Vector3 low = camera->ToScreen(corners[0]), high = camera->ToScreen(corners[2]);
    // The low edges belong to the area and the high ones don't: from 100 to 300, 100 is inside and
    // 300 outside.
    return screenPosition.X >= low.X && screenPosition.X < high.X && screenPosition.Y >= low.Y
        && screenPosition.Y < high.Y;
}
