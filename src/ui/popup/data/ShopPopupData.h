#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

enum class ShopGroup : int32_t { FreeChips, Property, Cash, Table };

struct ShopPopupData {
    ShopGroup initGroup = ShopGroup::FreeChips; // shown first
    uint64_t fromPlayerUid = 0; // who gets the things that are bought; 0 is the player himself
    std::optional<std::vector<ShopGroup>> disableGroups {}; // not shown at all
    std::string receiverName {}; // if it isn't the player himself
};

// A thing that is bought for chips, by its numbers in the game data.
struct ShopBuyConfirmPopupData {
    int16_t group = 0, subGroup = 0;
    uint32_t productIdx = 0;
    uint64_t fromPlayerUid = 0; // who gets it
    std::string receiverName {}; // if it isn't the player himself
};
