/*
 * Fills a profile's page with name, bankroll, level, best hand, statistics and places on the
 * boards. The player's own data is read from MyUserData at once; for others LoadPageData sends a
 * request and waits until OnUserProfile has changed _profileState or the time is up. Both ways
 * write to the page through the same setters, and the content stays hidden until they are done.
 * While the page is open, changes of his own data and of the boards are written to it as they are
 * reported.
 */
#include "profile/ProfilePageProfile.h"

#include "base/text/CleanText.h"
#include "base/text/Util.h"
#include "base/time/TimerOld.h"
#include "client/GameClient.h"
#include "client/player/Bankroll.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameExpScript.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/ProgressBar.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Sprite.h"
#include "leaderboard/LeaderBoardManager.h"
#include "profile/ProfileLeaderBoardTitle.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ResultCode.h"
#include "table/hand/Hand.h"
#include "ui/UIManager.h"
#include "ui/popup/data/PlainPopupData.h"

using pelnarpoker_hand::Hand;

// The longest wait for another player's data before the page reports a failure.
static constexpr float kAnswerSeconds = 5;
static constexpr float kBeginSeconds = 0.2f; // the pop-up has opened by then
static constexpr float kEditGap = 10; // behind the name
static constexpr float kShortestBar = 0.09f; // as wide as high: its ends are round

void ProfilePageProfile::Describe(ComponentInfo& info) { info.Handler("OnEditName", &ProfilePageProfile::OnEditName); }

void ProfilePageProfile::Init(IProfilePopup* profilePopup)
{
    IProfilePage::Init(profilePopup);
    _scroll = FindPart<ScrollArea>("view");
    _toggle = FindPart("view/toggle");
    _name = _toggle->FindPart<Label>("name");
    // A child of the name, so its position counts from there and SetName can put it behind the
    // text.
    _nameEdit = _name->FindPart("edit");
    _bankroll = _toggle->FindPart<Label>("bankroll/value");
    _title = _toggle->FindPart<Label>("level/rank/title");
    _level = _toggle->FindPart<Label>("level/rank/level");
    _exp = _toggle->FindPart<Label>("level/exp");
    _expBar = _toggle->FindPart<ProgressBar>("level/slider");
    _say = _toggle->FindPart<Label>("say/say");
    // The objects are named from 1, while the array counts from 0.
    for (size_t i = 0; i < _topCombination.size(); ++i)
        _topCombination[i] = _toggle->FindPart<Sprite>("topcombination/" + std::to_string(i + 1));
    _topCombinationHand = _toggle->FindPart<Label>("topcombination/hand");
    _topCombinationNothing = _toggle->FindPart("topcombination/nothing");
    _leaderBoardTitle = _toggle->FindPart<ProfileLeaderBoardTitle>("leaderboard");
    _myStatistics = _toggle->FindPart("statistics/myData");
    _userStatistics = _toggle->FindPart("statistics/userData");
}

void ProfilePageProfile::OnOpen()
{
    MyUserData* const me = MyUserData::Instance();
    whileOpen.Add(me->onUpdateUserData, this, &ProfilePageProfile::OnMyUserProfile);
    whileOpen.Add(me->onUpdatePlayStats, this, &ProfilePageProfile::OnMyUserProfile);
    whileOpen.Add(LeaderBoardManager::Instance()->onUpdateBoard, this, &ProfilePageProfile::OnUpdateBoard);
}

Routine ProfilePageProfile::LoadPageData()
{
    _scroll->GoToStart();
    // Hidden until the data is in, since the widgets may still hold the player shown before.
    _toggle->SetActive(false);
    _nameEdit->SetActive(_profilePopup->IsMyProfile());
    if (_profilePopup->IsMyProfile()) {
        OnMyUserProfile();
        _profileState = ProfileState::Succeeded;
    } else {
        // Set before the request is sent: the wait below ends as soon as the state is another one,
        // and OnUserProfile marks a failure only from this state.
        _profileState = ProfileState::Request;
        GameClient::Instance()->SendPacket(Request::UserProfile { _profilePopup->fromPlayerUid() });
        // An answer of either kind ends the wait early. After 5 seconds without one the state is
        // still Request, which counts as a failure below.
        co_await TimerOld::WaitForFinish(
            [this] { return _profileState != ProfileState::Request; }, TimeFuncType::RealTime, kAnswerSeconds);
    }
    co_await Seconds { kBeginSeconds };
    if (_profileState == ProfileState::Succeeded)
        _toggle->SetActive(true);
    else
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
}

// Several profiles may be open: each takes the answer that it has asked for. A refusal need not say of whom.
void ProfilePageProfile::OnUserProfile(const Response::UserProfile& message)
{
    // A refusal may come with 0 for the player. It then passes the test below on any page that
    // shows someone else.
    const bool isNobodys = ResultCode(message.Result) != ResultCode::Success && message.UserUniqueID == 0;
    // On the page of player 7 an answer about player 9 is dropped, but a refusal with number 0 is
    // taken. The player's own page takes none, as its data comes from MyUserData.
    if ((message.UserUniqueID != _profilePopup->fromPlayerUid() && !isNobodys) || _profilePopup->IsMyProfile())
        return;
    if (LogIfRefused(message.Result, "info UserProfile", Refusal::Usual)) {
        // A refusal that arrives when the page has its data already must not mark it as failed.
        if (_profileState == ProfileState::Request)
            _profileState = ProfileState::Failed;
        return;
    }
    const Struct::UserData user = message.User.value_or(Struct::UserData());
    SetName(user.AccountName.value_or(""));
    SetBankroll(user.Bankroll);
    SetLevel(user.Level, user.Exp);
    _say->SetText(CleanText(user.Memo.value_or(""), 100));
    // Fields not named here keep their defaults. They are not printed for other players, because
    // SetStatistics returns before it reaches their rows.
    SetStatistics(false,
        { .bestHand = message.BestHand.value_or(""),
            .maxWonMoney = message.MaxWonMoney,
            .winCnt = message.WinCnt,
            .handCnt = message.HandCnt,
            .winRate = message.WinRate });
    _leaderBoardTitle->SetLeaderBoardTitle(message.UserUniqueID);
    // The button belongs to the pop-up, but whether today's chips were sent is known only from
    // this answer.
    _profilePopup->SetchipGiftBtn(message.IsSendFreeChipsToday);
    // Comes after the widgets are filled, since LoadPageData shows the page on this state.
    _profileState = ProfileState::Succeeded;
}

void ProfilePageProfile::OnMyUserProfile()
{
    // MyUserData's events lead here too while the page shows someone else, whose data must not be
    // overwritten.
    if (!_profilePopup->IsMyProfile())
        return;
    const MyUserData& me = *MyUserData::Instance();
    SetName(me.accountName());
    SetBankroll(me.bankroll());
    SetLevel(me.level(), me.exp());
    _say->SetText(me.memo());
    SetStatistics(true, me.playStat());
    _leaderBoardTitle->SetLeaderBoardTitle(me.playerUid());
}

// Asks for the player shown, so it serves his own profile and those of others alike.
void ProfilePageProfile::OnUpdateBoard() { _leaderBoardTitle->SetLeaderBoardTitle(_profilePopup->fromPlayerUid()); }

void ProfilePageProfile::OnEditName()
{
    UIManager::Instance()->OpenPopupCurrentTable(ChangeNamePopupData());
    UIManager::Instance()->PlayClickSFX();
}

// --- what it shows

void ProfilePageProfile::SetName(const std::string& name)
{
    _name->SetText(PlayerName(name));
    Vector3 place = _nameEdit->LocalPosition();
    // The width is that of the new text, so it is read after SetText: a name printed 120 wide puts
    // the button at 130.
    place.X = _name->PrintedSize().X + kEditGap;
    _nameEdit->SetLocalPosition(place);
}

void ProfilePageProfile::SetBankroll(Money bankroll) { _bankroll->SetText(PrintBankroll(bankroll)); }

void ProfilePageProfile::SetLevel(int32_t level, uint64_t exp)
{
    const GameExpScript& levels = *GameScript::gameExpData;
    // May be empty: the label then reads 0/0 and the bar stays empty.
    const auto needed = levels.TryGetRequireExpNextLevel(level);
    _level->SetText("Lv" + std::to_string(level));
    _title->SetText(Text(TextId(levels.GetTitleStringIdx(level))));
    _exp->SetText(needed ? std::to_string(exp) + "/" + std::to_string(*needed) : "0/0");
    // The test also keeps a requirement of 0 from being divided by.
    const float progress = needed.value_or(0) > 0 ? float(exp) / float(*needed) : 0;
    // 50 of 1000 would give 0.05 and is raised to 0.09, while 500 of 1000 stays at 0.5. No points
    // at all leave the bar empty, without its round ends.
    _expBar->SetValue(progress > 0 ? std::max(progress, kShortestBar) : 0);
}

void ProfilePageProfile::SetStatistics(bool isMine, const HoldemPlayStatData& stats)
{
    SetTopCombination(stats.bestHand);
    _myStatistics->SetActive(isMine);
    _userStatistics->SetActive(!isMine);
    // Both blocks name their first four rows alike, so the same calls fill whichever one is shown.
    SceneObject& rows = isMine ? *_myStatistics : *_userStatistics;
    const auto set = [&rows](const std::string& row, const std::string& value) {
        rows.FindPart<Label>(row + "/value")->SetText(value);
    };
    set("handCnt", std::to_string(stats.handCnt));
    set("winCnt", std::to_string(stats.winCnt));
    set("maxWonMoney", "$" + stats.maxWonMoney.ToShortString());
    set("winRate", PrintNumber(stats.winRate) + "%");
    // The rows below are filled in the player's own block alone; the answer about others brings no
    // values for them.
    if (!isMine)
        return;
    // The texts are the names of the row objects, so a new row has to exist in the object file
    // under the same name.
    const std::pair<const char*, uint32_t> counts[] = {
        { "flopCnt", stats.flopCnt },
        { "sdCnt", stats.sdCnt },
        { "sdWinCnt", stats.sdWinCnt },
        { "foldCnt", stats.foldCnt },
        { "preflopFoldCnt", stats.preflopFoldCnt },
        { "flopFoldCnt", stats.flopFoldCnt },
        { "turnFoldCnt", stats.turnFoldCnt },
        { "riverFoldCnt", stats.riverFoldCnt },
    };
    for (const auto& [row, count] : counts)
        set(row, std::to_string(count));
    const std::pair<const char*, float> rates[] = {
        { "flopRate", stats.flopRate },
        { "WTSD", stats.WTSD },
        { "WSD", stats.WSD },
        { "foldRate", stats.foldRate },
        { "preflopFoldRate", stats.preflopFoldRate },
        { "flopFoldRate", stats.flopFoldRate },
        { "turnFoldRate", stats.turnFoldRate },
        { "riverFoldRate", stats.riverFoldRate },
    };
    for (const auto& [row, rate] : rates)
        set(row, PrintNumber(rate) + "%");
}

// The cards stand from the ace, as the lowest, up to the king.
void ProfilePageProfile::SetTopCombination(const std::string& bestHand)
{
    // The hand comes as cards with spaces between them; doubled spaces give no empty cards.
    const auto parts = SplitDroppingEmpty(Trim(bestHand), " ");
    std::vector<std::string> cards(parts.begin(), parts.end());
    // No cards at all is a valid case, shown as "nothing". Any other number has to match the
    // sprites, because the loop below uses one index for both.
    if (!cards.empty() && cards.size() != _topCombination.size()) {
        LogWriter::WriteInfoAll(
            "[Profile] invalid best hand. bestHand={}({}/{})", bestHand, cards.size(), _topCombination.size());
        return;
    }
    _topCombinationNothing->SetActive(cards.empty());
    for (const auto& card : _topCombination)
        card->Object().SetActive(!cards.empty());
    if (cards.empty())
        return;
    // Sorted for display alone; the kind of hand is worked out below from the text as it came.
    std::stable_sort(cards.begin(), cards.end(),
        [](const auto& a, const auto& b) { return Util::CompareCardsByNum(a, b, false) < 0; });
    // The text of a card is also the name of its sprite.
    for (size_t i = 0; i < cards.size(); ++i)
        _topCombination[i]->SetSprite(cards[i]);
    _topCombinationHand->SetText(ValueToString::CombinationToString(HandType(Hand(bestHand).HandType())));
}
