/*
 * Shows the chocolates and plays the opening of a gift box. A click goes to the event, which
 * checks the count and calls GiftBoxOpenStart back on the pop-ups in view; GiftBoxOpenStop then
 * has the event send the request. The icons that flash by are drawn at random here and say nothing
 * about the prize, which comes with the server's answer.
 */
#include "events/ValentinesDayPopup.h"

#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/ValentinesGiftBoxScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Random.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"
#include "events/Digits.h"
#include "events/EventManager.h"
#include "events/EventValentinesDay.h"
#include "events/Prize.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/widget/UISpriteAnimationEx.h"

static constexpr float kIconSeconds = 0.1f;

static EventValentinesDay* FindEvent()
{
    return EventManager::Instance()->GetEvent<EventValentinesDay>(EventCode::ValentinesDay);
}

void ValentinesDayPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("GiftBoxClick", &ValentinesDayPopup::GiftBoxClick);
    info.Handler("GiftBoxOffClick", &ValentinesDayPopup::GiftBoxOffClick);
    info.Handler("GiftBoxOpenStop", &ValentinesDayPopup::GiftBoxOpenStop);
}

void ValentinesDayPopup::OnOpen(const ValentinesDayPopupData&)
{
    StopRoutine(CoDrawItemIcon);
    // OnClose stops the icons but leaves this part as it is. Were it still active after closing in
    // the middle of an opening, GiftBoxOpenStart would return at once.
    FindPart("opengiftbox")->SetActive(false);
    const EventValentinesDay* const event = FindEvent();
    // Without the event the box shows 0 and can't be opened.
    SetChocolateCount(event ? event->getChocolateCount() : 0);
}

void ValentinesDayPopup::SetChocolateCount(int32_t count)
{
    DrawDigits(*FindPart("chocolate/count"), count, "t_");
    const bool canOpen = count >= EventValentinesDay::kBox;
    FindPart("giftbox/open_button_on")->SetActive(canOpen);
    FindPart("giftbox/open_button_off")->SetActive(!canOpen);
}

void ValentinesDayPopup::GiftBoxClick()
{
    if (EventValentinesDay* const event = FindEvent())
        event->ClickGiftBoxOpen();
}

void ValentinesDayPopup::GiftBoxOffClick()
{
    const auto goShopping = [](bool isYes) {
        if (isYes)
            UIManager::Instance()->OpenPopupCurrentTable(
                ShopPopupData { ShopGroup::Cash, MyUserData::Instance()->playerUid() });
    };
    UIManager::Instance()->OpenPopupCurrentTable(MsgYesNoPopupData { Text(TextId::BuyChocolatesQuestion), goShopping });
}

void ValentinesDayPopup::GiftBoxOpenStart()
{
    SceneObject& box = *FindPart("opengiftbox");
    // Already opening: a second click neither restarts the animation nor starts a second icon
    // routine.
    if (box.IsActive())
        return;
    UISpriteAnimationEx& animation = *box.GetComponent<UISpriteAnimationEx>();
    animation.ResetToBeginning();
    box.SetActive(true);
    animation.PlayForward();
    CoDrawItemIcon = StartRoutine(DrawItemIcons());
}

Routine ValentinesDayPopup::DrawItemIcons()
{
    const ValentinesGiftBoxScript& prizes = *GameScript::events.giftBox;
    // The first icon appears without a wait, then one every 0.1 seconds. The loop has no end of
    // its own; GiftBoxOpenStop, OnClose or the next OnOpen stops it.
    for (Random random;; co_await Seconds { kIconSeconds }) {
        const uint32_t item = prizes.GetRewardInfo(random.Range(0, prizes.GetRewardItemTotCount()));
        Prize::Show(*FindPart<Sprite>("opengiftbox/icon"), item);
    }
}

void ValentinesDayPopup::GiftBoxOpenStop()
{
    StopRoutine(CoDrawItemIcon);
    // Hidden again, which is also what lets the next GiftBoxOpenStart through.
    FindPart("opengiftbox")->SetActive(false);
    if (EventValentinesDay* const event = FindEvent())
        event->SendGiftBoxOpen();
}
