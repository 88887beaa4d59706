#pragma once
#include <cstdint>
#include <optional>
#include <vector>

// Sells chips, and things for them.
//
//   ui->OpenPopupCommon(PopupType::Shop, ShopPopup::CreateData(ShopPopup::Group::Cash, me->playerUid()));
class ShopPopup {
public:
    enum class Group : int32_t { FreeChips, Property, Cash, Table };

    struct Data {
        Group initGroup; // shown first
        std::optional<std::vector<Group>> disableGroups; // not shown at all
        uint64_t fromPlayerUid; // who gets the things that are bought
    };
    static Data CreateData(Group initGroup, uint64_t fromPlayerUid) { return { initGroup, {}, fromPlayerUid }; }
};
