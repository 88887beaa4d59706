#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class TableItemIcon;
class TweenAlpha;
class TweenPosition;

// The coaster beside a player: the item that he holds, or a present to tap. Gifts fly here from their giver.
class PlayerItemUI : public Component {
public:
    void Init();
    // What he holds already, or has bought for himself: it drops into place.
    void GiveItemToMe(bool fromInventory, uint32_t itemIndex) { Give(fromInventory, itemIndex, {}, true); }
    void GiveItem(bool fromInventory, uint32_t itemIndex, Vector3 worldPlayerPosFrom)
    {
        Give(fromInventory, itemIndex, worldPlayerPosFrom, false);
    }
    void SetPlace(Vector3 place); // beside the photo
    void MoveToRelativePos(Vector3 relPos); // from there, to make room for the player's own cards
    void OnUnoccupied();

private:
    void Give(bool fromInventory, uint32_t itemIndex, Vector3 worldFrom, bool isSelf);
    void ShowIcon(bool isShown);
    void OnArrived();

    Ref<TableItemIcon> _icon;
    Ref<SceneObject> _empty;
    Ref<TweenPosition> _tweenPos, _tweenItemPos;
    Ref<TweenAlpha> _tweenAlpha;
    Vector3 _initIconPos, _initItemPos;
    uint32_t _itemIndex = 0; // 0 for none
};
