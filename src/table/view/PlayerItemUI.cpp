/*
 * Shows the item beside a player and animates how it gets there. A new item index swaps the empty
 * coaster for an icon, which fades in while it slides to its resting place. One tween moves the
 * icon within the coaster and another moves the whole coaster, so the two don't disturb each
 * other.
 */
#include "table/view/PlayerItemUI.h"

#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "table/view/TableItemIcon.h"

void PlayerItemUI::Init()
{
    _icon = FindPart<TableItemIcon>("icon");
    _icon->onFallback = [this] { ShowIcon(false); };
    _empty = FindPart("empty");
    _tweenPos = _icon->Object().GetComponent<TweenPosition>();
    _tweenPos->SetEnabled(false);
    _tweenPos->OnFinished.Add(this, &PlayerItemUI::OnArrived);
    _tweenAlpha = _icon->Object().GetComponent<TweenAlpha>();
    _tweenAlpha->SetEnabled(false);
    _tweenItemPos = Object().GetComponent<TweenPosition>();
    _initIconPos = _icon->Object().LocalPosition();
    ShowIcon(false);
}

void PlayerItemUI::ShowIcon(bool isShown)
{
    _icon->Object().SetActive(isShown);
    _empty->SetActive(!isShown);
}

void PlayerItemUI::Give(bool fromInventory, uint32_t itemIndex, Vector3 worldFrom, bool isSelf)
{
    // The same item reported again from the inventory replays nothing, while a gift of the same
    // item does fly again.
    if (std::exchange(_itemIndex, itemIndex) == itemIndex && fromInventory)
        return;
    ShowIcon(itemIndex != 0);
    if (itemIndex == 0)
        return;
    _icon->SetIcon(itemIndex);
    const float half = float(_icon->Object().GetComponent<Sprite>()->Height() / 2);
    _tweenPos->From = isSelf ? _initIconPos + Vector3 { 0, half } : Object().ToLocal(worldFrom);
    _tweenPos->To = _initIconPos;
    _tweenAlpha->Rewind();
    _tweenAlpha->PlayForward();
    _tweenPos->Rewind();
    _tweenPos->PlayForward();
}

void PlayerItemUI::OnArrived() { _icon->OnPlayerReceived(); }

void PlayerItemUI::SetPlace(Vector3 place)
{
    // Shifting by the difference keeps an offset made by MoveToRelativePos: when the place goes
    // from 100 to 140, a coaster at 130 goes to 170.
    const Vector3 moved = place - std::exchange(_initItemPos, place);
    Object().SetLocalPosition(Object().LocalPosition() + moved);
}

void PlayerItemUI::MoveToRelativePos(Vector3 relPos)
{
    if (!_tweenItemPos)
        return;
    _tweenItemPos->From = Object().LocalPosition();
    _tweenItemPos->To = _initItemPos + relPos;
    _tweenItemPos->Rewind();
    _tweenItemPos->PlayForward();
}

void PlayerItemUI::OnUnoccupied()
{
    // Without this reset, Give would skip the same item when it comes from the next player's
    // inventory.
    _itemIndex = 0;
    ShowIcon(false);
}
