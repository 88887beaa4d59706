#pragma once
#include "protocol/MailMessages.h"

// A player's friends and what they send him. Conversations are kept by Letters.
struct FriendsAccount {
    Struct::List<uint64_t> Uids;
    Struct::List<Struct::InviteFriendMailInfo> Invitations; // that he hasn't answered
    Struct::List<Struct::InviteFriendReplyMailInfo> Replies; // to his own, not shown yet
    Struct::List<Struct::PostalMailInfo> Presents;
    uint64_t LastIndex = 0; // of all of these
    int32_t InvitedBots = 0;
    bool IsThere = false; // bots only: players are there while they are logged in
    Struct::Text LastSeen; // in UTC
    Struct::Text ChipsDate; // when he gave free chips last, and to whom on that day
    Struct::List<uint64_t> ChipsTo;
    bool IsWelcomed = false;
    Struct::List<std::string> SharedPosts;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Uids", self.Uids);
        field(2, "Invitations", self.Invitations);
        field(3, "Replies", self.Replies);
        field(4, "Presents", self.Presents);
        field(5, "LastIndex", self.LastIndex);
        field(6, "IsThere", self.IsThere);
        field(7, "LastSeen", self.LastSeen);
        field(8, "ChipsDate", self.ChipsDate);
        field(9, "ChipsTo", self.ChipsTo);
        field(10, "IsWelcomed", self.IsWelcomed);
        field(11, "SharedPosts", self.SharedPosts);
        field(12, "InvitedBots", self.InvitedBots);
    }
};
