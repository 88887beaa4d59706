#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "ui/popup/PopupType.h"

enum class ShopGroup : int32_t { FreeChips, Property, Cash, Table };

struct ShopPopupData {
    static constexpr PopupType Popup = PopupType::Shop;
    ShopGroup initGroup = ShopGroup::FreeChips; // shown first
    uint64_t fromPlayerUid = 0; // who gets the things that are bought
    std::optional<std::vector<ShopGroup>> disableGroups {}; // not shown at all
};
