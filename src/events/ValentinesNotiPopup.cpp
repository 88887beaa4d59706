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

void ValentinesNotiPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTap", &ValentinesNotiPopup::OnTap);
}

void ValentinesNotiPopup::OnInit()
{
    _slide = FindPart<TweenPosition>("plate");
    _scroll = FindPart<TweenPosition>("plate/info/text");
    _slide->SetEnabled(false);
    _scroll->SetEnabled(false);
    _textX = _scroll->Object().LocalPosition().X;
    SetClosable(false);
}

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
    StartRoutine(CloseLater(scrolling > 0 ? scrolling + kStayAfterScroll : data.staySec));
}

float ValentinesNotiPopup::Scroll()
{
    SceneObject& text = _scroll->Object();
    const float room = FindPart<Panel>("plate/info")->FinalClipRegion().Z;
    const float printed = text.GetComponent<Label>()->PrintedSize().X;
    const Vector3 start { _textX + std::max(room - printed, 0.0f) / 2, text.LocalPosition().Y, 0 };
    text.SetLocalPosition(start);
    _scroll->SetEnabled(false);
    if (printed <= room)
        return 0;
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

// It hangs from the upper edge where nothing else is; in a tablet's menu there is no such place, and it stands free.
void ValentinesNotiPopup::Place()
{
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return;
    const float top = Object().ToLocal(camera->Object().Position() + Vector3 { 0, camera->HalfHeight(), 0 }).Y;
    const bool isTablet = ScreenManager::Instance()->IsTablet();
    const bool isFree = isTablet && SceneManager::Instance()->CurrScene() == SceneType::MainMenu;
    FindPart<Sprite>("plate/back")->SetSprite(isFree ? "notice_free" : "notice");
    const float x = isFree ? -44 * kPoint : isTablet ? 244 * kPoint : 252 * kPoint;
    _slide->From = { x, top + 60 * kPoint, 0 };
    _slide->To = { x, top - (isFree ? 125 : 21) * kPoint, 0 };
}

Routine ValentinesNotiPopup::BeginOpen()
{
    StartRoutine(popupBackground->BeginClose());
    Place();
    _slide->Rewind();
    _slide->PlayForward();
    co_return;
}

Routine ValentinesNotiPopup::BeginClose() { return _slide->PlayToEnd(false); }

void ValentinesNotiPopup::Close() { PopupManager::Instance()->ClosePopup(this); }

void ValentinesNotiPopup::OnTap()
{
    if (!_callback)
        return;
    _callback();
    UIManager::Instance()->PlayClickSFX();
}
