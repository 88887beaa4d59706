/*
 * Draws the boards of LeaderBoardManager: three fixed slots for the popular players, a list for
 * each of the others. The pages keep no copy of the places but read the board anew whenever they
 * draw. For a list, Draw only sets the length and has the contents rebuilt; OnAdded then fills the
 * single rows. LeaderBoardUser fills in the player's part of a slot or row.
 */
#include "leaderboard/LeaderBoardPage.h"

#include "client/player/Bankroll.h"
#include "client/player/MyUserData.h"
#include "engine/view/Label.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Tween.h"
#include "leaderboard/LeaderBoardUser.h"
#include "protocol/Money.h"
#include "ui/widget/UIWrapContentEx.h"

using Place = LeaderBoardManager::Place;

// --- the popular ones

void PopularPlayerLeaderBoard::Draw()
{
    static constexpr const char* kSlots[] = { "top1", "top2", "top3" };
    const auto& board = Board();
    for (size_t i = 0; i < std::size(kSlots); ++i) {
        SceneObject& slot = *FindPart("popularPlayerList")->FindPart(kSlots[i]);
        // A board of two places hides the third slot and skips it below, so nothing is read past
        // the end.
        slot.SetActive(i < board.size());
        if (i >= board.size())
            continue;
        slot.FindPart("meBackground")->SetActive(MyUserData::IsMe(board[i].UniqueID));
        slot.FindPart("background")->SetActive(!MyUserData::IsMe(board[i].UniqueID));
        slot.GetComponent<LeaderBoardUser>()->ShowPlayer(board[i], "Lv" + std::to_string(board[i].Level));
    }
}

void PopularPlayerLeaderBoard::PlayEntrance()
{
    for (Tween* const tween : Object().GetComponentsBelow<Tween>(true)) {
        // Rewound first, so that the entrance runs from its beginning each time the popup opens.
        tween->Rewind();
        tween->PlayForward();
    }
}

// --- the lists

void LeaderBoardList::OnCreated()
{
    // The base finds _note, which its OnFrame uses in every frame, so this call must stay.
    LeaderBoardPage::OnCreated();
    _list = FindPart<UIWrapContentEx>("list/startPos");
    _list->onAdded.Add(this, &LeaderBoardList::OnAdded);
}

void LeaderBoardList::Draw()
{
    // The length comes first, so that the contents are rebuilt for the board as it is now.
    _list->maxCount = int(Board().size());
    _list->scroll()->GoToStart();
    _list->ResetContents();
}

static std::string PrintValue(LeaderBoardManager::leaderBoarType type, uint64_t value)
{
    // Money serves only to shorten the number here: 'hands won' are counts, not chips.
    return type == LeaderBoardManager::leaderBoarType::type_handswon ? Money(value).ToShortString() + " Wins"
                                                                     : PrintBankroll(value);
}

// The board may have become shorter since the list was laid out.
void LeaderBoardList::OnAdded(SceneObject& row, int index)
{
    const bool isThere = index < int(Board().size());
    row.SetActive(isThere);
    if (!isThere)
        return;
    const Place& place = Board()[size_t(index)];
    // Exactly one of the three backgrounds is on: the player's own row takes the first, otherwise
    // index 0 takes userBackground2 and index 1 userBackground1.
    row.FindPart("meBackGround")->SetActive(MyUserData::IsMe(place.UniqueID));
    row.FindPart("userBackground1")->SetActive(!MyUserData::IsMe(place.UniqueID) && index % 2 == 1);
    row.FindPart("userBackground2")->SetActive(!MyUserData::IsMe(place.UniqueID) && index % 2 == 0);
    auto* const user = row.GetComponent<LeaderBoardUser>();
    user->ShowPlayer(place, "Lv " + std::to_string(place.Level));
    user->ShowRank(place);
    row.FindPart<Label>("achievement/text")->SetText(PrintValue(Type, place.Value));
}
