/*
 * Lists the boards on which a player has a place. SetLeaderBoardTitle asks LeaderBoardManager for
 * his places, sorts them by rank and stacks a line for each from the top down; without any place
 * the whole block is hidden.
 */
#include "profile/ProfileLeaderBoardTitle.h"

#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "leaderboard/LeaderBoardManager.h"
#include "ui/UIManager.h"
#include "ui/popup/data/PlainPopupData.h"

static constexpr float kFirstLine = 165, kLineHeight = 25;

void ProfileLeaderBoardTitle::Describe(ComponentInfo& info)
{
    info.Handler("OnLeaderBoardOpen", &ProfileLeaderBoardTitle::OnLeaderBoardOpen);
}

void ProfileLeaderBoardTitle::SetLeaderBoardTitle(uint64_t uniqueID)
{
    struct Line {
        const char* Name;
        TextId Text {}; // the first one has its own
    };
    // Types count from 1 and the array from 0, so type 2 takes entry 1, handsWon. A new type needs
    // its line at the matching position.
    static constexpr Line kLines[] = { { "popular" }, { "handsWon", TextId::RankInHandsWon },
        { "biggestPot", TextId::RankInBiggestPots }, { "mostChips", TextId::RankInChips } }; // by type

    auto places = LeaderBoardManager::Instance()->GetLeaderBoardInfo(uniqueID);
    // Equal ranks keep the order in which they came.
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a.rank < b.rank; });
    SceneObject& rank = *FindPart("rank");
    rank.SetActive(!places.empty());
    // Lines lit for the player shown before are put out first.
    for (const Line& line : kLines)
        rank.FindPart(line.Name)->SetActive(false);
    float y = kFirstLine;
    for (const auto& place : places) {
        const Line& line = kLines[size_t(place.type) - 1];
        SceneObject& object = *rank.FindPart(line.Name);
        object.SetActive(true);
        // The first line stands at 165, the next at 140, then 115.
        object.SetLocalPosition({ object.LocalPosition().X, y, 0 });
        if (line.Text != TextId())
            object.FindPart<Label>("text")->SetText(FillPlaceholders(Text(line.Text), { std::to_string(place.rank) }));
        y -= kLineHeight;
    }
}

void ProfileLeaderBoardTitle::OnLeaderBoardOpen()
{
    UIManager::Instance()->OpenPopupCurrentTable(LeaderBoardPopupData());
    UIManager::Instance()->PlayClickSFX();
}
