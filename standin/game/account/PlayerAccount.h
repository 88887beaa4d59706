#pragma once
#include "protocol/GameTypes.h"
#include "protocol/ProfileMessages.h"
#include "standin/game/account/AchievementsAccount.h"
#include "standin/game/account/Inventory.h"
#include "standin/game/event/EventsAccount.h"
#include "standin/game/minigame/GamesAccount.h"
#include "standin/game/shop/ShopAccount.h"
#include "standin/game/social/BoardsAccount.h"
#include "standin/game/social/FriendsAccount.h"

// All that the servers keep of a player. It is stored like a message: new members get new numbers. A feature keeps its
// part in a record of its own.
struct PlayerAccount {
    // Lies at a table, and comes back to the bankroll if the servers are killed.
    struct TableChips {
        uint32_t Table = 0;
        uint64_t Chips = 0;

        static void Fields(auto& self, auto&& field)
        {
            field(1, "Table", self.Table);
            field(2, "Chips", self.Chips);
        }
    };

    Response::LoginHoldemGame Profile;
    Notify::HoldemPlayStats Stats;
    LoginUserType Kind = LoginUserType::Guest;
    Struct::Secret AccessKey; // with which he logs in; bots have none
    Struct::Text FacebookId;
    Struct::Map<Struct::Text> HandRanges; // by HandRangeType
    Struct::List<TableChips> AtTables;
    Inventory Property;

    ShopAccount Shop;
    AchievementsAccount Achievements;
    FriendsAccount Friends;
    BoardsAccount Boards;
    EventsAccount Events;
    GamesAccount Games;

    uint64_t Uid() const { return Profile.PlayerUid; }
    bool IsBot() const { return !AccessKey; }

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Profile", self.Profile);
        field(2, "Stats", self.Stats);
        field(3, "Kind", self.Kind);
        field(4, "AccessKey", self.AccessKey);
        field(5, "FacebookId", self.FacebookId);
        field(20, "HandRanges", self.HandRanges);
        field(24, "AtTables", self.AtTables);
        field(25, "Property", self.Property);
        field(30, "Shop", self.Shop);
        field(40, "Achievements", self.Achievements);
        field(50, "Friends", self.Friends);
        field(60, "Boards", self.Boards);
        field(70, "Events", self.Events);
        field(80, "Games", self.Games);
    }
};

// The date by which accounts remember a day, UTC: "2024-03-05".
std::string Today();

using AccountRecords = MessageList<PlayerAccount>;
