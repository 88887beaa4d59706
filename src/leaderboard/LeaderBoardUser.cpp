/*
 * Shows one Place in a slot or row and opens that player's profile. ShowPlayer keeps a copy of the
 * place, and OnProfile reads this copy, so the profile is that of the player last drawn here even
 * if the board has changed since.
 */
#include "leaderboard/LeaderBoardUser.h"

#include "base/scene/SceneManager.h"
#include "base/text/CleanText.h"
#include "client/photo/UserPhotoLoader.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "social/FriendListData.h"
#include "ui/UIManager.h"
#include "ui/popup/data/ProfilePopupData.h"

static constexpr uint64_t kMedals = 3;

void LeaderBoardUser::Describe(ComponentInfo& info) { info.Handler("OnProfile", &LeaderBoardUser::OnProfile); }

void LeaderBoardUser::ShowPlayer(const LeaderBoardManager::Place& place, const std::string& level)
{
    _place = place;
    FindPart<UserPhotoLoader>("pic")->ChangeTo(place.UniqueID, place.Avatar, place.AvatarUrl);
    FindPart("pic/isFriend")->SetActive(FriendListData::Instance()->isFriend(place.UniqueID));
    FindPart<Label>("name")->SetText(PlayerName(place.AccountName));
    FindPart<Label>("level")->SetText(level);
}

void LeaderBoardUser::ShowRank(const LeaderBoardManager::Place& place)
{
    SceneObject& rank = *FindPart("Rank");
    // Ranks 1 to 3 light their medal and hide the number; rank 4 lights none and shows its number,
    // as does rank 0.
    for (uint64_t medal = 1; medal <= kMedals; ++medal)
        rank.FindPart("stiker/top" + std::to_string(medal))->SetActive(place.Rank == medal);
    auto* const number = rank.FindPart<Label>("text");
    number->Object().SetActive(place.Rank == 0 || place.Rank > kMedals);
    number->SetText(std::to_string(place.Rank));

    // Signed, since the difference may be negative: from 7 to 4 gives 3, "up"; from 4 to 7 gives
    // -3, "down". A LastRank of 0 is tested first, or a newcomer at 5 would give -5 and seem to
    // have fallen.
    const auto risen = int32_t(place.LastRank) - int32_t(place.Rank);
    const char* const change = place.LastRank == 0 ? "new" : risen > 0 ? "up" : risen < 0 ? "down" : "same";
    for (const char* const mark : { "new", "up", "down", "same" })
        rank.FindPart("stiker")->FindPart(mark)->SetActive(mark == std::string_view(change));
    // Both labels are written each time. One with a negative number is not seen, as its mark has
    // been switched off above.
    rank.FindPart<Label>("stiker/up/text")->SetText(std::to_string(risen));
    rank.FindPart<Label>("stiker/down/text")->SetText(std::to_string(-risen));
}

void LeaderBoardUser::OnProfile()
{
    UIManager::Instance()->OpenPopupCurrentTable(ProfilePopupData { ProfilePage::Profile, _place.UniqueID,
        _place.Avatar, _place.AvatarUrl, PlayerName(_place.AccountName), SceneManager::Instance()->CurrScene() });
    UIManager::Instance()->PlayClickSFX();
}
