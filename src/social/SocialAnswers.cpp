/*
 * Takes the packets about friends, mail, presents and shared posts and passes their content to
 * FriendListData, MailBoxManager or an open popup. The handlers keep no state of their own. Those
 * of the Response kind also pass message.Result to LogIfRefused or TellIfRefused, which return
 * true for a refusal. A handler that changes stored data on success does so only after that check,
 * and what the player sees follows from the same branch. Absent optional content in a Notify
 * packet leaves the stored data as it was.
 */
#include "social/SocialAnswers.h"

#include "base/text/CleanText.h"
#include "client/TapRequests.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/Text.h"
#include "protocol/GameTypes.h"
#include "protocol/Money.h"
#include "protocol/ResultCode.h"
#include "social/FriendListData.h"
#include "social/MailBoxManager.h"
#include "social/facebook/SocialPlayerBonusPopup.h"
#include "social/friends/addfriends.h"
#include "social/friends/friendPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ToastPopupData.h"

// Both texts are taken by value so that they can be moved into the popup data. Callers with a
// single line to show pass an empty title.
static void OpenToast(std::string title, std::string text)
{
    UIManager::Instance()->OpenPopupCurrentTable(ToastPopupData { std::move(title), std::move(text) });
}

// --- friends

void GamePacketDispatcher_Notify::FriendListInfo(const Notify::FriendListInfo& message)
{
    FriendListData::Instance()->Initialize(message);
}

void GamePacketDispatcher_Notify::FriendState(const Notify::FriendState& message)
{
    FriendListData::Instance()->setFriendState(message.FriendUniqueID, message.StateType);
}

void GamePacketDispatcher_Notify::AddFriend(const Notify::AddFriend& message)
{
    if (message.Friend)
        FriendListData::Instance()->addFriend(*message.Friend);
}

void GamePacketDispatcher_Response::FindFriend(const Response::FindFriend& message)
{
    // Logged once before the loop, so a refusal is noted even when no popup is open.
    const bool isRefused = LogIfRefused(message.Result, "error FindFriend");
    // The request that this answer belongs to. Without one, no popup is touched.
    const auto asked = TapRequests::Answered<Request::FindFriend>();
    for (const friendPopup* const popup : OpenPopups<friendPopup>()) {
        auto* const search = popup->FindPart<addfriends>("addfriends");
        // The player may have typed something else meanwhile: an answer for "ann" is dropped by a
        // search that now looks for "bob".
        if (asked && search->IsLookingFor(asked->FindString.value_or("")))
            isRefused ? search->OnSearchRefused() : search->SetFindFriendList(message.FindFriendInfoList);
    }
}

void GamePacketDispatcher_Response::DeleteFriend(const Response::DeleteFriend& message)
{
    if (TellIfRefused(message.Result, "error DeleteFriend"))
        return;
    FriendListData& friends = *FriendListData::Instance();
    UIManager* const ui = UIManager::Instance();
    // Looked up before deleteFriend below, because the name for the popup comes from the entry
    // that is about to go.
    const Struct::FriendInfo* const info = friends.getFriendInfo(message.FriendUniqueID);
    // An unknown friend or a popup that is already open only skips the popup; the deletion still
    // follows.
    if (info && !ui->IsOpenedPopupCommon(PopupType::FriendDeleteConfirm, false))
        ui->OpenPopupCommon(FriendDeleteConfirmPopupData { { PlayerName(info->AccountName.value_or("")) } });
    friends.deleteFriend(message.FriendUniqueID);
}

void GamePacketDispatcher_Response::FacebookFriendList(const Response::FacebookFriendList& message)
{
    FriendListData& friends = *FriendListData::Instance();
    const bool isRefused = LogIfRefused(message.Result, "error FacebookFriendList");
    // Ends the load for a refusal as well, so it has to stand before the return.
    // FindFacebookFriend ends it only when its own question fails, and otherwise leaves it to this
    // answer.
    friends._facebookLoad.End(!isRefused);
    if (isRefused)
        return;
    const auto& list = message.FacebookFriendInfoList;
    // Replaces the former list, so a repeated answer doesn't double the entries. The update is
    // announced only after the new list is in place.
    friends._FacebookFriendInfoList.assign(list.begin(), list.end());
    friends.onUpdateFacebookFriends();
}

void GamePacketDispatcher_Response::AddInvitedFacebookFriend(const Response::AddInvitedFacebookFriend& message)
{
    if (!TellIfRefused(message.Result, "AddInvitedFacebookFriend", Refusal::Numbered))
        UIManager::Instance()->OpenMessage(TextId::InvitationsSent);
}

// --- invitations

void GamePacketDispatcher_Notify::NewInviteFriendMailInfo(const Notify::NewInviteFriendMailInfo&)
{
    // Nothing in the packet is read; its arrival alone is the news.
    MailBoxManager::Instance()->AddNewInviteFriendMailInfo();
}

void GamePacketDispatcher_Notify::NewInviteFriendReplyMailInfo(const Notify::NewInviteFriendReplyMailInfo& message)
{
    if (message.NewInviteFriendReplyMail)
        MailBoxManager::Instance()->AddNewInviteFriendReplyMailInfo(*message.NewInviteFriendReplyMail);
}

void GamePacketDispatcher_Response::SendInviteFriendMail(const Response::SendInviteFriendMail& message)
{
    if (!TellIfRefused(message.Result, "error SendInviteFriendMail"))
        OpenToast("", Text(TextId::FriendRequestSent));
}

void GamePacketDispatcher_Response::ReplyInviteFriendMail(const Response::ReplyInviteFriendMail& message)
{
    // Success needs no step here, so the returned value is dropped.
    TellIfRefused(message.Result, "error ReplyInviteFriendMail");
}

void GamePacketDispatcher_Response::LoadInviteFriendMail(const Response::LoadInviteFriendMail& message)
{
    // Who has waited too long has got his friends, and may be busy with something else.
    const bool isAwaited = TapRequests::IsOpen<Request::LoadInviteFriendMail>();
    // The refusal check stands first because && stops early: a refusal is logged even if nobody
    // waits any more.
    if (!LogIfRefused(message.Result, "error LoadInviteFriendMail") && isAwaited)
        MailBoxManager::Instance()->LoadInviteFriendMail(message.InviteFriendMailInfoList);
}

void GamePacketDispatcher_Response::LoadInviteFriendReplyMail(const Response::LoadInviteFriendReplyMail& message)
{
    // Unlike LoadInviteFriendMail, this takes the list whether or not a request is still open.
    if (!LogIfRefused(message.Result, "error LoadInviteFriendReplyMail"))
        MailBoxManager::Instance()->LoadInviteFriendReplyMail(message.InviteFriendReplyMailInfoList);
}

// --- conversations

void GamePacketDispatcher_Notify::MailBoxInfo(const Notify::MailBoxInfo& message)
{
    MailBoxManager::Instance()->Initialize(message);
}

void GamePacketDispatcher_Notify::NewMessageMailInfo(const Notify::NewMessageMailInfo& message)
{
    if (message.NewMessageMail)
        MailBoxManager::Instance()->SetNewMessageMailInfo(*message.NewMessageMail);
}

void GamePacketDispatcher_Response::LoadMessageMailUserList(const Response::LoadMessageMailUserList& message)
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    // The mailbox hears of both outcomes, so a refusal doesn't leave it without an answer.
    if (LogIfRefused(message.Result, "error LoadMessageMailUserList"))
        mail.OnUsersRefused();
    else
        mail.LoadMessageMailUserList(message.MessageMailUserInfoList);
}

void GamePacketDispatcher_Response::LoadMessageMail(const Response::LoadMessageMail& message)
{
    // The result of the check is dropped on purpose of the next call: SetLoadMessageMail gets the
    // whole message, Result included, after a refusal too.
    LogIfRefused(message.Result, "error LoadMessageMail");
    MailBoxManager::Instance()->SetLoadMessageMail(message);
}

void GamePacketDispatcher_Response::SendMessageMail(const Response::SendMessageMail& message)
{
    // The refusal is only logged here, since the branches below choose the player's text
    // themselves.
    if (!LogIfRefused(message.Result, "error SendMessageMail"))
        MailBoxManager::Instance()->SetSendMessageMail(message);
    else if (ResultCode(message.Result) == ResultCode::NotExistUser)
        UIManager::Instance()->OpenMessage(TextId::MessageNotSent); // a friend no longer
    else
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
}

void GamePacketDispatcher_Response::DeleteMessageMail(const Response::DeleteMessageMail& message)
{
    // The conversation leaves the mailbox only once the server has agreed; after a refusal it
    // stays.
    if (!TellIfRefused(message.Result, "info DeleteMessageMail", Refusal::Usual))
        MailBoxManager::Instance()->DeleteMessageUser(message.MessageUniqueID);
}

// --- presents

void GamePacketDispatcher_Notify::NewPostalMailInfo(const Notify::NewPostalMailInfo& message)
{
    if (message.NewPostalMail)
        MailBoxManager::Instance()->SetNewPostalMailInfo(*message.NewPostalMail);
}

void GamePacketDispatcher_Response::LoadPostalMail(const Response::LoadPostalMail& message)
{
    if (LogIfRefused(message.Result, "info LoadPostalMail", Refusal::Usual))
        MailBoxManager::Instance()->OnPresentsRefused();
    else
        MailBoxManager::Instance()->SetPresentMail(message);
}

void GamePacketDispatcher_Response::ActionPostalMail(const Response::ActionPostalMail& message)
{
    if (TellIfRefused(message.Result, "info ActionPostalMail"))
        return;
    MailBoxManager::Instance()->deletePresentMail(message.MailItemIndex);
    // An answer without PostalMail falls back to a default one, so the lines below can read it
    // without further checks.
    const Struct::PostalMailInfo present = message.PostalMail.value_or(Struct::PostalMailInfo());
    std::string text;
    // For chips the count is the amount shown, with a sound to go with it. For other items only
    // the name goes into the text, not the count.
    if (present.ItemIndex == HoldemConst::ITEM_IDX_CHIP) {
        UIManager::Instance()->PlayStackingChipsSFX();
        text = FillPlaceholders(Text(TextId::ChipsReceived), { Money(present.ItemCount).ToString(",") });
    } else {
        text = FillPlaceholders(Text(TextId::ItemReceived), { ValueToString::ItemToString(present.ItemIndex) });
    }
    OpenToast(Text(TextId::PresentReceived), std::move(text));
}

void GamePacketDispatcher_Response::SendFreeChip(const Response::SendFreeChip& message)
{
    // Picked out before TellIfRefused, which would otherwise report it like other refusals. It
    // gets its own text, and therefore has to be logged here.
    if (ResultCode(message.Result) == ResultCode::AlreadyExists) {
        LogRefusal("info SendFreeChip", ResultCode::AlreadyExists, Refusal::Usual);
        UIManager::Instance()->OpenMessage(TextId::FreeChipsAlreadySent);
    } else if (!TellIfRefused(message.Result, "info SendFreeChip")) {
        OpenToast("", Text(TextId::FreeChipsSent));
    }
}

// --- posts of the game's page

void GamePacketDispatcher_Response::GetFacebookPagePostInfo(const Response::GetFacebookPagePostInfo& message)
{
    // Queued and not opened at once. The list goes in unfiltered; SocialPlayerBonusPopup drops the
    // rewarded posts when it opens.
    if (!LogIfRefused(message.Result, "GetFacebookPagePostInfo", Refusal::Numbered))
        UIManager::Instance()->eventPopupQueue()->Reserve(
            SocialPlayerBonusPopupData { { message.PostInfoList.begin(), message.PostInfoList.end() } });
}

void GamePacketDispatcher_Response::PostFacebookPagePostInfo(const Response::PostFacebookPagePostInfo& message)
{
    if (TellIfRefused(message.Result, "PostFacebookPagePostInfo", Refusal::Numbered))
        return;
    // A popup that doesn't hold this post ignores the call, so it can go to each open one.
    for (SocialPlayerBonusPopup* const bonus : OpenPopups<SocialPlayerBonusPopup>())
        bonus->OnRewardFromServer(message.PostID.value_or(""), message.RewardChip);
}
