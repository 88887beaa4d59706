/*
 * Puts a dimming picture and a touch shield behind one pop-up and keeps them as large as the
 * screen. OnReadyLoad and OnFinishLoad switch the spinner on and off. OnOpen puts up the shield
 * and fits the size, then BeginOpen and BeginClose play the fade forth and back through Cover.
 * OnFrame fits the size again when the screen changes.
 */
#include "ui/popup/PopupBackgroundScreen.h"

#include "engine/view/Camera.h"
#include "engine/view/Panel.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "engine/view/TouchBox.h"
#include "engine/view/Tweens.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"

void PopupBackgroundScreen::OnCreated()
{
    IPopupBackground::OnCreated();
    // Above every pop-up, until its own has loaded.
    Object().GetOrAddComponent<Panel>().SetDepth(PopupManager::StartDepth() + 1000);
    _backScreen = Object().Find<Sprite>("screen");
    _fade = Object().Find<TweenAlpha>("screen");
    if (_fade)
        _fade->Rewind();
    _clickShield = Object().Find<Widget>("click_shield");
    _loading = Object().Find<Sprite>("loading");
    Cover(false);
}

void PopupBackgroundScreen::Cover(bool covers)
{
    if (_fade)
        _fade->Play(covers);
    if (_clickShield)
        _clickShield->SetEnabled(covers);
}

void PopupBackgroundScreen::OnReadyLoad()
{
    if (_loading)
        _loading->Object().SetActive(true);
}

void PopupBackgroundScreen::OnFinishLoad()
{
    if (_loading)
        _loading->Object().SetActive(false);
}

void PopupBackgroundScreen::OnOpen()
{
    if (_clickShield)
        _clickShield->SetEnabled(true);
    FillScreen();
}

// Windows change their size, and phones unfold. The table on which it lies has followed by now.
void PopupBackgroundScreen::OnFrame()
{
    // Stores the present size and compares it with the one stored before, so the rest runs once
    // for each change.
    if (std::exchange(_seen, ScreenInfo::Size()) == ScreenInfo::Size())
        return;
    // The scale comes before FillScreen, which measures in this object's own units. A screen 1280
    // units wide at scale 1 is only 1024 wide at scale 1.25.
    if (const IPopup* const popup = Object().GetComponentBelow<IPopup>(true))
        Object().SetLocalScale(Vector3::One() * popup->ScaleOnScreen());
    FillScreen();
}

void PopupBackgroundScreen::FillScreen()
{
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return;
    const auto corners = camera->Corners(camera->Object().LocalPosition().Z);
    const Vector3 size = Object().ToLocal(corners[2]) - Object().ToLocal(corners[0]);
    // The cast drops the fraction, which could leave an edge uncovered; the 2 more units make up
    // for it, so 1023.6 becomes 1025.
    const int width = int(size.X) + 2, height = int(size.Y) + 2;
    if (_clickShield) {
        TouchBox& box = _clickShield->Object().GetOrAddComponent<TouchBox>();
        box.SetCentre({});
        box.SetSize({ float(width), float(height) });
    }
    if (_backScreen)
        _backScreen->SetSize(width, height);
}

Routine PopupBackgroundScreen::BeginOpen()
{
    // Ends without waiting for the fade, so the caller goes on while it plays.
    Cover(true);
    co_return;
}

Routine PopupBackgroundScreen::BeginClose()
{
    Cover(false);
    co_return;
}
