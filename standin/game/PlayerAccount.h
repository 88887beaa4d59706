#pragma once
#include "protocol/GameTypes.h"
#include "protocol/ProfileMessages.h"

// All that the servers keep of a player. It is stored like a message: new members get new numbers.
struct PlayerAccount {
    Response::LoginHoldemGame Profile;
    Notify::HoldemPlayStats Stats;
    LoginUserType Kind = LoginUserType::Guest;
    Struct::Secret AccessKey; // with which he logs in
    Struct::Text FacebookId;
    Struct::Text FreeChipsDate; // when he took the daily ones last
    Struct::Map<Struct::Text> HandRanges; // by HandRangeType
    Struct::Text BonusDate; // when he took the bonus for coming back last
    int32_t BonusDay = 0; // and which day of it that was
    uint64_t PlayBonus = 0; // collected since he claimed it last

    uint64_t Uid() const { return Profile.PlayerUid; }

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Profile", self.Profile);
        field(2, "Stats", self.Stats);
        field(3, "Kind", self.Kind);
        field(4, "AccessKey", self.AccessKey);
        field(5, "FacebookId", self.FacebookId);
        field(6, "FreeChipsDate", self.FreeChipsDate);
        field(20, "HandRanges", self.HandRanges);
        field(21, "BonusDate", self.BonusDate);
        field(22, "BonusDay", self.BonusDay);
        field(23, "PlayBonus", self.PlayBonus);
    }
};

using AccountRecords = MessageList<PlayerAccount>;
