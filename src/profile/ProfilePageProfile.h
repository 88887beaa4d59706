#pragma once
#include <array>

#include "profile/IProfilePage.h"
#include "protocol/Money.h"

class Label;
class ProfileLeaderBoardTitle;
class ProgressBar;
class ScrollArea;
class Sprite;
struct HoldemPlayStatData;
namespace Response {
struct UserProfile;
}

// The profile's first page: name, chips, level, best hand and statistics. The player's own are known and follow every
// change; others' come from the server.
class ProfilePageProfile : public IProfilePage {
public:
    static void Describe(ComponentInfo& info);

    void Init(IProfilePopup* profilePopup) override;
    void OnOpen() override;
    Routine LoadPageData() override;

    void OnUserProfile(const Response::UserProfile& message); // the answer for any player
    void OnEditName();

private:
    enum class ProfileState { None, Request, Succeeded, Failed };

    void OnMyUserProfile();
    void OnUpdateBoard();
    void SetName(const std::string& name);
    void SetBankroll(Money bankroll);
    void SetLevel(int32_t level, uint64_t exp);
    void SetStatistics(bool isMine, const HoldemPlayStatData& stats);
    void SetTopCombination(const std::string& bestHand);

    ProfileState _profileState = ProfileState::None;
    Ref<SceneObject> _toggle; // all that the page shows
    Ref<ScrollArea> _scroll;
    Ref<SceneObject> _nameEdit, _topCombinationNothing, _myStatistics, _userStatistics;
    Ref<Label> _name, _bankroll, _title, _level, _exp, _say, _topCombinationHand;
    Ref<ProgressBar> _expBar;
    std::array<Ref<Sprite>, 5> _topCombination;
    Ref<ProfileLeaderBoardTitle> _leaderBoardTitle;
};
