/*
 * Ties the paired texts to the two item tables: names are looked up among the titles, descriptions
 * among the descriptions.
 */
#pragma once
#include "data/texts/PairedTexts.h"

// Names and descriptions of items and products.
class ItemStringScript : public PairedTexts {
public:
    explicit ItemStringScript(kuvbase::GameDB* gameDB)
        : PairedTexts(gameDB, "holdem_item_name_str_list", "holdem_item_desc_str_list")
    {
    }
    std::string GetName(uint32_t nameIdx) const { return Find(_titles, nameIdx); }
    std::string GetDesc(uint32_t descIdx) const { return Find(_descs, descIdx); }
};
