/*
 * Shows a player's leaderboard badges in a centred row, and builds it anew whenever a board is
 * updated.
 */
#include "table/view/playerEmblemUI.h"

#include "engine/core/SceneObject.h"

static constexpr float kApart = 28;

void playerEmblemUI::OnCreated()
{
    LeaderBoardManager::Instance()->onUpdateBoard.Add(this, &playerEmblemUI::OnUpdateBoard);
}

void playerEmblemUI::OnUpdateBoard(LeaderBoardManager::leaderBoarType) { SetEmblem(_uniqueID); }

void playerEmblemUI::SetEmblem(uint64_t uniqueID)
{
    _uniqueID = uniqueID;
    LeaderBoardManager::Instance()->Refresh();
    const auto places = LeaderBoardManager::Instance()->GetLeaderBoardInfo(uniqueID);
    for (SceneObject* const badge : Object().Children())
        badge->SetActive(false);
    static constexpr const char* kBadges[] = { "popular", "handsWon", "biggestPot", "mostChips" }; // by type
    // Centres the row on 0: two badges stand at -14 and 14, three at -28, 0 and 28.
    float x = kApart / 2 * (1 - float(places.size()));
    for (const auto& place : places) {
        // Board types count from 1, so type 1 picks "popular".
        SceneObject& badge = *FindPart(kBadges[size_t(place.type) - 1]);
        badge.SetActive(true);
        badge.SetLocalPosition({ x, 0, 0 });
        x += kApart;
    }
}
