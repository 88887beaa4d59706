/*
 * Shows a notice of another player's prize that slides in, scrolls if its text is too long, and
 * closes by itself. OnOpen fills in the text, lets Scroll fit the plate to it, and starts the
 * timer for closing. BeginOpen then puts the notice below other pop-ups and sets the ends of the
 * slide before playing it. Sizes are given in design points and multiplied by kPoint where they
 * are used.
 */
#include "events/ValentinesNotiPopup.h"

#include "base/scene/SceneManager.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "events/Prize.h"
#include "protocol/Money.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"
#include "ui/screen/ScreenManager.h"

static constexpr float kNameIsRead = 1.2f, kStayAfterScroll = 3; // seconds
static constexpr float kPoint = 0.8875f; // of the design, in interface units
static constexpr float kLeastWidth = 232, kMargin = 12; // points

// Where nothing else is, in points from the screen's middle: at the upper edge of a table. In the menu there is no such
// place, and it stands free below the buttons.
struct Spot {
    float Middle, Width;
    bool IsFree;
};
// Each Width must be at least kLeastWidth, because Scroll passes both to std::clamp as its limits.
static Spot FindSpot()
{
    const bool isTablet = ScreenManager::Instance()->IsTablet();
    if (SceneManager::Instance()->CurrScene() == SceneType::MainMenu)
        return isTablet ? Spot { -69, 306, true } : Spot { -44, 376, true };
    return isTablet ? Spot { 195, 338, false } : Spot { 318, 364, false };
}

void ValentinesNotiPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTap", &ValentinesNotiPopup::OnTap);
}

void ValentinesNotiPopup::OnInit()
{
    _slide = FindPart<TweenPosition>("plate");
    _scroll = FindPart<TweenPosition>("plate/info/text");
    // Both tweens stay off until their ends are set, in Place and in Scroll.
    _slide->SetEnabled(false);
    _scroll->SetEnabled(false);
    SetClosable(false);
}

// Chips give an amount, chocolates a name and number such as "5ea", other items the name alone.
// The member Describe hides this function, hence the :: where it is called.
static std::string Describe(const ValentinesNotiPopupData& data)
{
    if (data.itemIndex == Prize::kChips)
        return "$" + Money(data.itemCount).ToString(",");
    const std::string name = ValueToString::ItemToString(data.itemIndex);
    return Prize::IsChocolate(data.itemIndex) ? name + " " + std::to_string(data.itemCount) + "ea" : name;
}

void ValentinesNotiPopup::OnOpen(const ValentinesNotiPopupData& data)
{
    _callback = data.callback;
    FindPart<Label>("plate/info/text")
        ->SetText(FillPlaceholders(Text(TextId::HasWon), { data.userName, ::Describe(data) }));
    const float scrolling = Scroll();
    // A scrolling text ignores staySec and stays 3 seconds after its end, so that it can be read
    // through.
    StartRoutine(CloseLater(scrolling > 0 ? scrolling + kStayAfterScroll : data.staySec));
}

float ValentinesNotiPopup::Scroll()
{
    SceneObject& text = _scroll->Object();
    Panel& window = *FindPart<Panel>("plate/info");
    Sprite& back = *FindPart<Sprite>("plate/back");
    const float printed = text.GetComponent<Label>()->PrintedSize().X, margins = 2 * kMargin * kPoint;
    // At a table on a phone the limit is 364 * 0.8875 = 323.05. A text of 453 reaches it, and less
    // the margins of 21.3 leaves a room of 302, rounded up.
    const float width = std::clamp(printed + margins, kLeastWidth * kPoint, FindSpot().Width * kPoint);
    const float room = std::ceil(width - margins);
    back.SetSize(int(std::ceil(width)), back.Height());
    window.SetSize(int(room), window.Height());
    // A text that fits is centred; a longer one begins at the window's left edge, at -151 for a
    // room of 302.
    const Vector3 start { -std::min(room, printed) / 2, text.LocalPosition().Y, 0 };
    text.SetLocalPosition(start);
    _scroll->SetEnabled(false);
    if (printed <= room)
        return 0;
    // The text moves by what doesn't fit: 453 in 302 goes from -151 to -302. That takes 1.5 - 0.5
    // = 1 second, and with the delay 2.2 are returned. As printed exceeds room here, the duration
    // is above half a second.
    _scroll->From = start;
    _scroll->To = Vector3 { start.X - (printed - room), start.Y, 0 };
    _scroll->Duration = printed / room - 0.5f;
    _scroll->Delay = kNameIsRead;
    _scroll->Rewind();
    _scroll->PlayForward();
    return _scroll->Delay + _scroll->Duration;
}

Routine ValentinesNotiPopup::CloseLater(float seconds)
{
    co_await Seconds { seconds };
    Close();
}

void ValentinesNotiPopup::Place()
{
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return;
    // The camera's upper edge in the pop-up's own coordinates. The slide starts 60 points above it
    // and ends 21 below, or 125 in the menu.
    const float top = Object().ToLocal(camera->Object().Position() + Vector3 { 0, camera->HalfHeight(), 0 }).Y;
    const Spot spot = FindSpot();
    FindPart<Sprite>("plate/back")->SetSprite(spot.IsFree ? "notice_free" : "notice");
    _slide->From = { spot.Middle * kPoint, top + 60 * kPoint, 0 };
    _slide->To = { spot.Middle * kPoint, top - (spot.IsFree ? 125 : 21) * kPoint, 0 };
}

// Whatever else he reads isn't covered by it.
void ValentinesNotiPopup::MoveBelowOthers()
{
    const int depth = PopupManager::StartDepth();
    popupBackground->Object().GetComponent<Panel>()->SetDepth(depth);
    SetPopupDepth(depth);
}

Routine ValentinesNotiPopup::BeginOpen()
{
    StartRoutine(popupBackground->BeginClose());
    // Depth and place come before Rewind, so that the slide starts from the new From. The routine
    // returns without waiting for it.
    MoveBelowOthers();
    Place();
    _slide->Rewind();
    _slide->PlayForward();
    co_return;
}

Routine ValentinesNotiPopup::BeginClose() { return _slide->PlayToEnd(false); }

void ValentinesNotiPopup::Close() { PopupManager::Instance()->ClosePopup(this); }

void ValentinesNotiPopup::OnTap()
{
    // Without a callback a tap does nothing, and no click is heard.
    if (!_callback)
        return;
    _callback();
    UIManager::Instance()->PlayClickSFX();
}
