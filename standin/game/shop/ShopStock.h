#pragma once
#include <string>
#include <vector>

#include "protocol/ShopMessages.h"

// What the game's content offers for sale.
struct ShopStock {
    struct Product {
        Struct::CashProductInfo Pack; // without a store's name it is sold for chips
        int16_t Group = 0, SubGroup = 0;
        bool IsSoldOnce = false; // to each player
    };
    std::vector<Product> Products; // in their order on the screen

    const Product* Find(uint32_t index) const;
    const Product* FindPack(const std::string& storeIndex) const;

    // Without a folder of content there are none.
    static ShopStock Read(const std::string& content);
};
