/*
 * Ties the paired texts to the two achievement tables; titles and descriptions are looked up by
 * separate indexes.
 */
#pragma once
#include "data/texts/PairedTexts.h"

// Titles and descriptions of achievements.
class ScriptStringScript : public PairedTexts {
public:
    explicit ScriptStringScript(kuvbase::GameDB* gameDB)
        : PairedTexts(gameDB, "holdem_title_str_list", "holdem_desc_str_list")
    {
    }
    std::string GetTitle(uint32_t titleIdx) const { return Find(_titles, titleIdx); }
    std::string GetDesc(uint32_t descIdx) const { return Find(_descs, descIdx); }
};
