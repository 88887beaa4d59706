/*
 * Fills the gift box's result from its data. The prize counts as chips, as chocolate or as any
 * other item, and just the part for that kind is switched on; picture, count and explanation
 * follow the same choice.
 */
#include "events/ValentinesResultPopup.h"

#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "events/Digits.h"
#include "events/Prize.h"
#include "protocol/Money.h"
#include "ui/popup/PopupManager.h"

static constexpr int kMostOpen = 5; // for boxes whose answers come together

void ValentinesResultPopup::OnInit() { PopupManager::Instance()->SetMaxPopupOneTarget(popupType(), kMostOpen); }

void ValentinesResultPopup::OnOpen(const ValentinesResultPopupData& data)
{
    const bool isChips = data.Item == Prize::kChips, isChocolate = Prize::IsChocolate(data.Item);
    FindPart("chips")->SetActive(isChips);
    FindPart("chocolate")->SetActive(isChocolate);
    FindPart("item")->SetActive(!isChips && !isChocolate);
    FindPart<Label>("name")->SetText(ValueToString::ItemToString(data.Item));
    if (isChips) {
        FindPart<Label>("chips/count")->SetText("$" + Money(data.Count).ToString(","));
    } else {
        // Chips never come here, so there are two places for a picture. The one chosen must lie in
        // the part switched on above, or it would be set without being seen.
        Prize::Show(*FindPart<Sprite>(isChocolate ? "chocolate/icon" : "item/icon"), data.Item);
    }
    // For any other item the count isn't shown.
    if (isChocolate)
        DrawDigits(*FindPart("chocolate/count"), int32_t(data.Count), "t_");
    FindPart<Label>("explain")->SetText(Text(isChips ? TextId::RewardChipsReady
            : isChocolate                            ? TextId::CollectMoreChocolates
                                                     : TextId::PrizeInProfile));
}
