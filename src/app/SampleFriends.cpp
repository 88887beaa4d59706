/*
 * Builds server messages by hand and gives them to the packet dispatchers, so the friend screens
 * fill without a connection. Tell sends the friend list first, then the conversations, the
 * presents and the counts of what is new. TellFound sends the result of a search. People are
 * picked by fixed positions with no check of the size, so Tell needs at least five of them and
 * TellFound at least seven.
 */
#include "app/SampleFriends.h"

#include "social/SocialAnswers.h"

using Person = SampleFriends::Person;

namespace {
constexpr int32_t kDay = 24 * 60 * 60; // seconds

// Serves two record types that differ in the name of their id field; the requires test picks the
// right one when compiling. A negative daysAway sets StateType and leaves the interval at 0, while
// 3 gives 3 * 86,400 = 259,200 seconds.
template <class T> T Describe(const Person& person, uint64_t bankroll, int32_t daysAway = -1)
{
    T info { .AccountName = person.Name, .Bankroll = bankroll };
    if constexpr (requires { info.FriendUniqueID; })
        info.FriendUniqueID = person.Uid;
    else
        info.FindUniqueID = person.Uid;
    info.StateType = daysAway < 0;
    info.IntervalSeconds = std::max(daysAway, 0) * kDay;
    return info;
}

void TellConversations(const std::vector<Person>& people)
{
    Response::LoadMessageMailUserList partners { .Result = 1 };
    for (size_t i = 0; i < 5; ++i) {
        auto& partner = partners.MessageMailUserInfoList.Add({ .OtherUniqueID = people[i].Uid });
        partner.AccountName = people[i].Name;
        // Two from the second person and one from the fourth make the 3 new messages that Tell
        // reports at its end.
        partner.NewMessageMailCount = int16_t(i == 1 ? 2 : i == 3 ? 1 : 0);
    }
    GamePacketDispatcher_Response::LoadMessageMailUserList(partners);

    // The page belongs to the first person; lines written by the player carry 0 as sender.
    const uint64_t other = people[0].Uid, own = 0;
    Response::LoadMessageMail page { .Result = 1, .MessageUniqueID = other };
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

void TellPresents(const std::vector<Person>& people)
{
    // One present from each of the first four people, which has to agree with the 4 new presents
    // in Tell.
    constexpr uint32_t items[] = { 1, 12, 13, 1 };
    Response::LoadPostalMail presents { .Result = 1 };
    for (size_t i = 0; i < std::size(items); ++i)
        presents.PostalMailInfoList.Add({ .MailItemIndex = i + 1,
            .SenderUniqueID = people[i].Uid,
            .AccountName = people[i].Name,
            .ItemIndex = items[i],
            .ItemCount = 2000,
            .SendTime = "2025-12-21 14:05:00" });
    GamePacketDispatcher_Response::LoadPostalMail(presents);
}
} // namespace

void SampleFriends::Tell(const std::vector<Person>& people)
{
    Notify::FriendListInfo friends;
    constexpr std::pair<uint64_t, int32_t> kFriends[] = { { 204'000, -1 }, { 118'000, 0 }, { 1'000'000, 3 },
        { 43'000, 0 }, { 22'000, 45 } };
    for (size_t i = 0; i < std::size(kFriends); ++i)
        friends.FriendInfoList.Add(Describe<Struct::FriendInfo>(people[i], kFriends[i].first, kFriends[i].second));
    GamePacketDispatcher_Notify::FriendListInfo(friends);
    TellConversations(people);
    TellPresents(people);
    GamePacketDispatcher_Notify::MailBoxInfo({ .NewMessageMailCount = 3, .NewPostalMailCount = 4 });
}

void SampleFriends::TellFound(const std::vector<Person>& people)
{
    Response::FindFriend found { .Result = 1 };
    // Days run from 3 - 5 = -2 to 6 - 5 = 1, so the first two get StateType set, the third has an
    // interval of 0 and the fourth one day.
    for (size_t i = 3; i < 7; ++i)
        found.FindFriendInfoList.Add(Describe<Struct::FindFriendInfo>(people[i], 54'000 * i, int32_t(i) - 5));
    GamePacketDispatcher_Response::FindFriend(found);
}
