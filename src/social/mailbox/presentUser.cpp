/*
 * Shows one present with its sender and date, and asks to take it once the player has said yes.
 * setUserInfo keeps a copy of the present, from which the buttons work later. Both buttons lead to
 * the same question, but the one for items first checks that the item is known. After a yes, Take
 * looks the present up in the mailbox again before it sends the request.
 */
#include "social/mailbox/presentUser.h"

#include "base/text/CleanText.h"
#include "client/TapRequests.h"
#include "client/device/AppUpdate.h"
#include "client/photo/UserPhotoLoader.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemScript.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "protocol/GameTypes.h"
#include "social/MailBoxManager.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/widget/ItemPicture.h"

static constexpr size_t kDateLength = 10; // of "yyyy-MM-dd HH:mm:ss"

void presentUser::Describe(ComponentInfo& info)
{
    info.Handler("SendGetFreeChips", &presentUser::SendGetFreeChips);
    info.Handler("SendGetItem", &presentUser::SendGetItem);
}

void presentUser::setUserInfo(const Struct::PostalMailInfo& present, int index)
{
    _present = present;
    const auto show = [this](const char* part, bool isShown) { FindPart(part)->SetActive(isShown); };
    show("userBackground1", index % 2 == 1);
    show("userBackground2", index % 2 == 0);

    FindPart<UserPhotoLoader>("pic")->ChangeTo(
        present.SenderUniqueID, AvatarType(present.AvatarType), present.AvatarUrl.value_or(""));

    const std::string sender = PlayerName(present.AccountName.value_or(""));
    const bool isChips = present.ItemIndex == HoldemConst::ITEM_IDX_CHIP;
    // Leaves the time of day out; a shorter or empty text is taken as it is.
    FindPart<Label>("date")->SetText(present.SendTime.value_or("").substr(0, kDateLength));
    // The two texts take different values: the one for chips the sender alone, the other the item
    // first and then the sender.
    FindPart<Label>("message")->SetText(isChips ? FillPlaceholders(Text(TextId::SentYouFreeChips), { sender })
                                                : FillPlaceholders(Text(TextId::SentYouAPresent),
                                                    { ValueToString::ItemToString(_present.ItemIndex), sender }));
    Sprite& icon = *FindPart<Sprite>("itemicon");
    icon.Object().SetActive(!isChips);
    if (!isChips)
        ShowItem(icon, present.ItemIndex, GameScript::globalData->GetFloat("ITEM_MAX_WIDTH"));
    show("freeChipsicon", isChips);
    show("getFreeChips", isChips);
    show("getItem", !isChips);
}

// Others may come and go while the player thinks it over.
static void Take(uint64_t mailItemIndex)
{
    const auto& presents = MailBoxManager::Instance()->presents();
    // The present is found by its number, wherever it has moved in the list; if it is gone,
    // nothing is sent.
    if (std::ranges::find(presents, mailItemIndex, &Struct::PostalMailInfo::MailItemIndex) != presents.end())
        TapRequests::Send(Request::ActionPostalMail { mailItemIndex, true });
}

void presentUser::SendGetFreeChips()
{
    // The answer captures the present's number and not the row, which may show another present by
    // the time the player answers.
    UIManager::Instance()->OpenPopupCommon(MsgYesNoPopupData {
        FillPlaceholders(Text(TextId::TakePresentQuestion), { ValueToString::ItemToString(_present.ItemIndex) }),
        [index = _present.MailItemIndex](bool isYes) {
            if (isYes)
                Take(index);
        } });
}

// An item that this version doesn't know can't be taken before the update.
void presentUser::SendGetItem()
{
    // SendGetFreeChips serves items too, as its question names whatever _present holds.
    if (GameScript::itemData->Exists(_present.ItemIndex))
        SendGetFreeChips();
    else
        AskForUpdate();
}
