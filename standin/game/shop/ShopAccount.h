#pragma once
#include "protocol/Message.h"

// What the shop keeps of a player.
struct ShopAccount {
    // Of a pack of chips; its id went to the player before he paid.
    struct Purchase {
        Struct::Secret TransactionID;
        Struct::Text Product; // the store's name for it
        bool IsGranted = false;

        static void Fields(auto& self, auto&& field)
        {
            field(1, "TransactionID", self.TransactionID);
            field(2, "Product", self.Product);
            field(3, "IsGranted", self.IsGranted);
        }
    };

    Struct::Text FreeChipsDate; // when he took the daily ones last
    Struct::List<Purchase> Purchases;
    Struct::Text VideoDate; // of the last one that he has seen
    uint16_t VideoCount = 0; // on that day
    Struct::List<std::string> Coupons; // that he has used

    bool HasBought(const std::string& product = "") const
    {
        for (const Purchase& purchase : Purchases) {
            if (purchase.IsGranted && (product.empty() || purchase.Product == product))
                return true;
        }
        return false;
    }

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FreeChipsDate", self.FreeChipsDate);
        field(2, "Purchases", self.Purchases);
        field(3, "VideoDate", self.VideoDate);
        field(4, "VideoCount", self.VideoCount);
        field(5, "Coupons", self.Coupons);
    }
};
