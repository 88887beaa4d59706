/*
 * Declares the handlers by packet: each function bears the name of the message it takes, in one
 * namespace for Notify and one for Response. They return nothing, so a refusal is dealt with
 * inside the handler and isn't passed to the caller.
 */
#pragma once
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"

// What the game server tells and answers about friends and mail.

namespace GamePacketDispatcher_Notify {
void FriendListInfo(const Notify::FriendListInfo& message);
void FriendState(const Notify::FriendState& message);
void AddFriend(const Notify::AddFriend& message);
void MailBoxInfo(const Notify::MailBoxInfo& message);
// Uses only the fact that the packet came, not its content.
void NewInviteFriendMailInfo(const Notify::NewInviteFriendMailInfo& message);
void NewInviteFriendReplyMailInfo(const Notify::NewInviteFriendReplyMailInfo& message);
void NewMessageMailInfo(const Notify::NewMessageMailInfo& message);
void NewPostalMailInfo(const Notify::NewPostalMailInfo& message);
} // namespace GamePacketDispatcher_Notify

namespace GamePacketDispatcher_Response {
// Reaches only searches that still look for the string that was asked.
void FindFriend(const Response::FindFriend& message);
void DeleteFriend(const Response::DeleteFriend& message);
void FacebookFriendList(const Response::FacebookFriendList& message);
void AddInvitedFacebookFriend(const Response::AddInvitedFacebookFriend& message);
void SendInviteFriendMail(const Response::SendInviteFriendMail& message);
void ReplyInviteFriendMail(const Response::ReplyInviteFriendMail& message);
// Ignored when the request is no longer open.
void LoadInviteFriendMail(const Response::LoadInviteFriendMail& message);
void LoadInviteFriendReplyMail(const Response::LoadInviteFriendReplyMail& message);
void LoadMessageMailUserList(const Response::LoadMessageMailUserList& message);
// Passes the answer on even when it is a refusal.
void LoadMessageMail(const Response::LoadMessageMail& message);
void SendMessageMail(const Response::SendMessageMail& message);
void DeleteMessageMail(const Response::DeleteMessageMail& message);
void LoadPostalMail(const Response::LoadPostalMail& message);
// Removes the present from the mailbox, then shows what was received.
void ActionPostalMail(const Response::ActionPostalMail& message);
void SendFreeChip(const Response::SendFreeChip& message);
void GetFacebookPagePostInfo(const Response::GetFacebookPagePostInfo& message);
// Takes the rewarded post out of the open bonus popups.
void PostFacebookPagePostInfo(const Response::PostFacebookPagePostInfo& message);
} // namespace GamePacketDispatcher_Response
