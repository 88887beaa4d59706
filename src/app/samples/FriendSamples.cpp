/*
 * Fills the friends pop-up with people, conversations and presents and opens it on one of its
 * pages. The data goes in through the same packet dispatchers that handle what a server sends,
 * with the array of seats deciding who plays which part. Most samples go to the menu, tell the
 * data and then open the pop-up; found people and the empty conversation list are told once it is
 * open, and the search beside Facebook needs a tap as well.
 */
#include "app/samples/Sample.h"
#include "client/player/MyUserData.h"
#include "social/FriendListData.h"
#include "social/SocialAnswers.h"
#include "social/friends/addfriends.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"

namespace {
// The player's own seat, 4, is left out. The same index means the same person in the friend list,
// the conversations, the presents and the search result.
constexpr int32_t kOthers[] = { 6, 3, 0, 7, 2, 1, 5, 8 }; // by their seats; the first five are the player's friends
constexpr int32_t kDay = 24 * 60 * 60; // seconds

// Serves three message types that differ in the name of their id field. A negative daysAway sets
// StateType and an interval of 0; 0 clears StateType and keeps the interval at 0; 3 gives 259,200
// seconds.
template <class T> T Describe(int32_t seat, uint64_t bankroll, int32_t daysAway = -1)
{
    T info { .AccountName = Sample::People[seat].Name, .Bankroll = bankroll };
    // Decided while compiling, as the branch for the other field would not compile for this type.
    if constexpr (requires { info.FriendUniqueID; })
        info.FriendUniqueID = Sample::Uid(seat);
    else
        info.FindUniqueID = Sample::Uid(seat);
    info.StateType = daysAway < 0;
    info.IntervalSeconds = std::max(daysAway, 0) * kDay;
    return info;
}

void TellConversations()
{
    Response::LoadMessageMailUserList partners { .Result = 1 };
    for (size_t i = 0; i < 5; ++i) {
        auto& partner = partners.MessageMailUserInfoList.Add({ .OtherUniqueID = Sample::Uid(kOthers[i]) });
        partner.AccountName = Sample::People[kOthers[i]].Name;
        // Two and one unread messages make the 3 that TellFriends reports for the mailbox.
        partner.NewMessageMailCount = int16_t(i == 1 ? 2 : i == 3 ? 1 : 0);
    }
    GamePacketDispatcher_Response::LoadMessageMailUserList(partners);

    // What the player wrote himself carries the sender 0, while the page as a whole bears the id
    // of the first conversation partner.
    const uint64_t other = Sample::Uid(kOthers[0]), own = 0;
    Response::LoadMessageMail page { .Result = 1, .MessageUniqueID = other };
    // The first pair is spelled out so that the type of the list can be deduced from it; the
    // others are converted to that type. The index is taken before the message is added, so the
    // messages are numbered from 1 to 6.
    for (const auto& [sender, text] : { std::pair(own, "Are you awake?"), { other, "You got my present?" },
             { own,
                 "Thanks for the chips! They became a full house, kings over nines, and then I lost half of it to a "
                 "pair of jacks. See you at the big table!" },
             { other, "Nice hand!" }, { other, "Same table at nine? Noor wants to come as well." },
             { own, "Deal me in." } })
        page.MessageMailInfoList.Add(
            { .MailBoxIndex = page.MessageMailInfoList.size() + 1, .SenderUniqueID = sender, .Message = text });
    GamePacketDispatcher_Response::LoadMessageMail(page);
}

void TellPresents()
{
    // Four presents from the first four friends, which the mailbox count in TellFriends has to
    // match.
    constexpr uint32_t items[] = { 1, 12, 13, 1 };
    Response::LoadPostalMail presents { .Result = 1 };
    for (size_t i = 0; i < std::size(items); ++i)
        presents.PostalMailInfoList.Add({ .MailItemIndex = i + 1,
            .SenderUniqueID = Sample::Uid(kOthers[i]),
            .AccountName = Sample::People[kOthers[i]].Name,
            .ItemIndex = items[i],
            .ItemCount = 2000,
            .SendTime = "2025-12-21 14:05:00" });
    GamePacketDispatcher_Response::LoadPostalMail(presents);
}

// As a server would at the login.
void TellFriends()
{
    Notify::FriendListInfo friends;
    constexpr std::pair<uint64_t, int32_t> kFriends[] = { { 204'000, -1 }, { 118'000, 0 }, { 1'000'000, 3 },
        { 43'000, 0 }, { 22'000, 45 } };
    // Each pair holds the bankroll and the days away, in the order of kOthers: the first friend
    // has -1 and so StateType set, the last has 45 days, which are 3,888,000 seconds.
    for (size_t i = 0; i < std::size(kFriends); ++i)
        friends.FriendInfoList.Add(Describe<Struct::FriendInfo>(kOthers[i], kFriends[i].first, kFriends[i].second));
    GamePacketDispatcher_Notify::FriendListInfo(friends);
    TellConversations();
    TellPresents();
    GamePacketDispatcher_Notify::MailBoxInfo({ .NewMessageMailCount = 3, .NewPostalMailCount = 4 });
}

// An answer would count for nothing, as nobody has asked.
void ShowFound()
{
    Struct::List<Struct::FindFriendInfo> found;
    // Four people with 162,000 to 324,000 chips and -2, -1, 0 and 1 days away, so StateType is set
    // for the first two. Those two are among the friends already, the other two are not.
    for (size_t i = 3; i < 7; ++i)
        found.Add(Describe<Struct::FindFriendInfo>(kOthers[i], 54'000 * i, int32_t(i) - 5));
    // The pop-up and its part are used without a check, so the pop-up has to be open by now.
    PopupManager::Instance()
        ->GetOpenedFirstPopup(PopupType::Friend)
        ->FindPart<addfriends>("addfriends")
        ->SetFindFriendList(found);
}

// The page is a template argument because SampleScreen holds a plain function pointer that takes
// nothing but the sample.
template <friendPage Page> void ShowFriends(Sample& sample)
{
    sample.GoToMenu();
    TellFriends();
    sample.Open(FriendPopupData { Page });
    if (Page == friendPage::addFriend) {
        ShowFound();
        // Open has shown the photos once, but the people found came only after that.
        sample.ShowPhotos();
    }
}

void SignInWithFacebook()
{
    MyUserData::Instance()->UpdateLoginUserType(LoginUserType::Facebook);
    Response::FacebookFriendList list { .Result = 1 };
    for (const auto& [seat, name] : { std::pair(6, "Teo"), { 3, "Noor Haddad" }, { 0, "Amara Nwosu-Lindqvist" },
             { 7, "Safiya B." }, { 5, "Maximilian Oberholtzer" } }) {
        // The seat number as text is the Facebook id both here and in the answer below, which ties
        // the two entries of a person together. The names here differ from the account names.
        FriendListData::Instance()->_FriendFaceBookInfoList.push_back({ "", name, std::to_string(seat) });
        // Seats 6, 3, 0, 7 and 5 give 2, -1, -4, 3 and 1 days, so seats 3 and 0 have StateType set
        // and the rest have been away.
        auto info = Describe<Struct::FacebookFriendInfo>(seat, 43'000, seat - 4);
        info.FacebookID = std::to_string(seat);
        list.FacebookFriendInfoList.Add(info);
    }
    GamePacketDispatcher_Response::FacebookFriendList(list);
}

void ShowFacebookFriends(Sample& sample)
{
    sample.GoToMenu();
    SignInWithFacebook();
    sample.Open(FriendPopupData { friendPage::addFriend });
}

void ShowSearchBesideFacebook(Sample& sample)
{
    ShowFacebookFriends(sample);
    Sample::Tap(*PopupManager::Instance()->GetOpenedFirstPopup(PopupType::Friend), "addfriends/tabMenu/addFriend");
}

// No friends or presents are told. The answer without conversations is sent after the pop-up has
// opened, whichever page it shows.
template <friendPage Page> void ShowNoFriends(Sample& sample)
{
    sample.GoToMenu();
    sample.Open(FriendPopupData { Page });
    GamePacketDispatcher_Response::LoadMessageMailUserList({ .Result = 1 });
}

void ShowFriendQuestion(Sample& sample)
{
    sample.GoToMenu();
    // Seat 1 is not among the first five of kOthers, so the question is about somebody who is no
    // friend yet.
    sample.Open(
        FriendYesNoPopupData { FriendYesNoPopupType::AddFriendRequest, Sample::People[1].Name, Sample::Uid(1) });
}

constexpr SampleScreen kScreens[] = {
    { "friends", &ShowFriends<friendPage::friends> },
    { "friends_message", &ShowFriends<friendPage::message> },
    { "friends_present", &ShowFriends<friendPage::present> },
    { "friends_add", &ShowFriends<friendPage::addFriend> },
    { "friends_facebook", &ShowFacebookFriends },
    { "friends_add_facebook", &ShowSearchBesideFacebook },
    { "friends_none", &ShowNoFriends<friendPage::friends> },
    { "friends_message_none", &ShowNoFriends<friendPage::message> },
    { "friends_present_none", &ShowNoFriends<friendPage::present> },
    { "friends_add_none", &ShowNoFriends<friendPage::addFriend> },
    { "friends_question", &ShowFriendQuestion },
};
} // namespace

std::span<const SampleScreen> FriendSamples() { return kScreens; }
