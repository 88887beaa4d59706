// What the players at a table give and say to each other, and what the table tells the local one.
#include "data/texts/TextId.h"
#include "table/view/PlayerItemUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableDealerUI.h"
#include "table/view/TableUI.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/TablePopupData.h"
#include "ui/popup/data/ToastPopupData.h"

static constexpr float kChatAlpha = 0.7f;

// --- items

void TableUI::UpdateBuyTableItem(const BuyTableItemData& data)
{
    const PlayerFrameUI* const sender = _seats.FrameOf(data.senderPlayerUid);
    if (!sender)
        return;
    for (const uint64_t uid : data.receiverPlayerUids) {
        const PlayerFrameUI* const receiver = _seats.FrameOf(uid);
        if (receiver == sender)
            receiver->itemUI().GiveItemToMe(data.fromInventory, data.itemIndex);
        else if (receiver)
            receiver->itemUI().GiveItem(data.fromInventory, data.itemIndex, sender->playerUI()->Object().Position());
    }
}

void TableUI::UpdateGiftTableItemByDealer(const BuyTableItemData& data)
{
    for (const uint64_t uid : data.receiverPlayerUids) {
        if (const PlayerFrameUI* const receiver = _seats.FrameOf(uid))
            receiver->itemUI().GiveItem(false, data.itemIndex, _tableDealer->GetDealerStartTrans()->Position());
    }
}

// --- words

void TableUI::OnExchangeMoney(const ExchangeMoneyData& data)
{
    static constexpr Colour kGain { 0, 1, 0 }, kLoss { 1, 0, 0 };
    const bool isGain = data.afterAtackMoney > data.beforeStackMoney;
    const Money difference = isGain ? data.afterAtackMoney - data.beforeStackMoney //
                                    : data.beforeStackMoney - data.afterAtackMoney;
    OpenPlayerPopText(data.seatNumber, isGain ? kGain : kLoss, (isGain ? "+$" : "-$") + difference.ToShortString(), 3);
}

void TableUI::ChatMessage(const ChatMessageData& message)
{
    if (PlayerFrameUI* const sender = _seats.FrameOf(message.SenderUniqueID))
        sender->ChatMessage(message.ChatMessage);
    if (_chatControlUI)
        _chatControlUI->AddChatMessage(message, kChatAlpha);
}

void TableUI::OpenChat(bool isOpen)
{
    if (!_chatControlUI)
        return;
    if (!isOpen)
        return _chatControlUI->OnCloseWindow();
    UIManager::Instance()->CloseAllPopupsTable(this, PopupType::HandTree, true, false); // it lies in the same place
    _chatControlUI->OnOpenWindow();
}

// --- guides

// Whoever sits down while a hand is played is told that he waits for the next. What he has opened comes first.
Routine TableUI::OpenWaitGuide(PlayerPtr player)
{
    co_await Seconds { 1 };
    while (UIManager::Instance()->IsOpenedPopupTable(this, PopupType::None, true)) {
        if (UIManager::Instance()->IsOpenedPopupTable(this, PopupType::DealerGuide, true))
            co_return; // he is being told
        co_await NextFrame();
    }
    if (_game->myPlayer() != player || player->info().playerState != PlayerState::Wait
        || _game->tableRoundState() == GameRound::Wait)
        co_return;
    const std::string text = Text(TextId::InFromNextHand);
    UIManager::Instance()->OpenPopupTable(this, DealerGuidePopupData { { "", text, 2 } });
}

// Shows the ranks of hands; what a player holds is marked in it.
void TableUI::OnOpenHandTree()
{
    if (IsChatControlUIOpen())
        OpenChat(false);
    const PlayerPtr me = _game->myPlayer();
    std::string cards;
    if (me && me->info().playerState == PlayerState::Play && !me->pocketCards()[0].empty()) {
        for (const std::string& card : _game->commCards())
            cards += card + " ";
        cards += me->pocketCards()[0] + " " + me->pocketCards()[1];
    }
    UIManager::Instance()->OpenPopupCurrentTable(HandTreePopupData { cards });
}
