/*
 * Opens the profile, award and level-up popups in a test scene and reads back what their labels,
 * buttons and sprites show. Answers and notices go straight to the GamePacketDispatcher handlers,
 * and Step lets time pass for whatever loads or moves. Player, friends and achievements are
 * singletons that the fixtures fill and the popups follow, so a test can change them while a popup
 * is open. The later tests turn to the achievements: their sorted list, the notices shown in turn,
 * and the claim button.
 */
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Sprite.h"
#include "profile/AchievementSystem.h"
#include "profile/ProfileAnswers.h"
#include "profile/ProfilePopup.h"
#include "protocol/ResultCode.h"
#include "social/FriendListData.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AwardPopupData.h"

using testing::ElementsAre;

namespace {
// The fixture logs in as kMe and befriends kFriend; kStranger stays outside the friend list unless
// a test adds it.
constexpr uint64_t kMe = 17, kFriend = 18, kStranger = 19;

// Player 17 looks at profiles. What the server says is handed to the handlers.
class ProfileTest : public PopupTest {
protected:
    ProfileTest()
    {
        // The tests compare printed words such as "Royal flush", so the language has to be fixed
        // first.
        LanguageManager::Instance()->Init("en");
        me->UpdateLoginData({ .PlayerUid = kMe, .AccountName = "Ada", .Level = 4, .Exp = 120, .Bankroll = 1234567 });
        FriendListData::Instance()->addFriend({ .FriendUniqueID = kFriend });
    }
    Ref<IPopup> OpenProfile(uint64_t player, ProfilePage page = ProfilePage::Profile, Ref<PopupTarget> on = nullptr)
    {
        return Open(ProfilePopupData { page, player }, on);
    }
    static Response::UserProfile ProfileOf(uint64_t player, const char* name)
    {
        return { .Result = int16_t(ResultCode::Success),
            .UserUniqueID = player,
            .User = Struct::UserData { .AccountName = name, .Level = 3 } };
    }
    // Both lookups are dereferenced at once, so the popup must already have the page of this name,
    // shown or not.
    static SceneObject& Page(const Ref<IPopup>& popup, const char* name)
    {
        return *popup->FindPart("contents/detail/pages")->FindPart(name);
    }
    static const std::string& Shown(const SceneObject& page, const char* path)
    {
        return page.FindPart<Label>(path)->Text();
    }

    MyUserData* const me = MyUserData::Instance();
};
} // namespace

TEST_F(ProfileTest, OffersWhatOneCanDoWithThisPlayer)
{
    // Shown, and whether it can be pressed.
    const std::tuple<const char*, std::string, std::string, std::string> kButtons[] = {
        { "ingamegift", "on", "", "" },
        { "ingamegift(friend)", "", "on", "off" },
        { "friend", "on", "on", "" },
        { "friend(friend)", "", "", "on" },
        { "mail(friend)", "", "on", "off" },
        { "chipgift", "off", "on", "off" },
        { "security", "off", "off", "on" },
        { "report", "off", "off", "on" },
    };
    for (const uint64_t player : { kMe, kFriend, kStranger }) {
        const Ref<IPopup> popup = OpenProfile(player);
        for (const auto& [name, own, friends, strangers] : kButtons) {
            const auto* const button = popup->FindPart("contents/menu")->FindPart<Button>(name);
            // Being hidden is asked first, since a hidden button may still count as enabled.
            const std::string state = !button->Object().IsActive() ? "" : button->IsEnabled() ? "on" : "off";
            EXPECT_EQ(state, player == kMe ? own : player == kFriend ? friends : strangers) << name << " " << player;
        }
        EXPECT_EQ(popup->FindPart("contents/menu/photo/edit")->IsActive(), player == kMe);
    }
}

TEST_F(ProfileTest, AStrangerWhoBecomesAFriendGetsAFriendsButtons)
{
    const Ref<IPopup> popup = OpenProfile(kStranger);
    // The popup is already open and no Step follows, so the change of the friend list itself must
    // switch the buttons.
    FriendListData::Instance()->addFriend({ .FriendUniqueID = kStranger });
    EXPECT_FALSE(popup->FindPart("contents/menu/friend(friend)")->IsActive());
    EXPECT_TRUE(popup->FindPart("contents/menu/friendEmblem")->IsActive());
    const auto* const chips = popup->FindPart<Button>("contents/menu/chipgift");
    EXPECT_TRUE(chips->IsEnabled());

    // True stands for a gift already sent, which disables the button. Player 20 then changes the
    // friend list once more, and that refresh must not enable the button again as the one above
    // did.
    dynamic_cast<ProfilePopup&>(*popup).SetchipGiftBtn(true);
    FriendListData::Instance()->addFriend({ .FriendUniqueID = 20 });
    EXPECT_FALSE(chips->IsEnabled()) << "sent today already";
}

TEST_F(ProfileTest, OnePageIsSeenHoweverFastTheTabsChange)
{
    auto& popup = dynamic_cast<ProfilePopup&>(*OpenProfile(kMe));
    // No time passes between the tabs, so the loading of three pages overlaps. A page that comes
    // late must not appear on top of the one chosen last.
    for (const char* const tab : { "achievement", "rangeguide", "property" })
        popup.OnTab(popup.FindPart(std::string("common/menu/") + tab));
    const SceneObject& pages = *popup.FindPart("contents/detail/pages");
    const auto seen = [&] {
        std::vector<std::string> names;
        for (const SceneObject* const page : pages.Children()) {
            if (page->IsActive())
                names.push_back(page->Name());
        }
        return names;
    };
    EXPECT_THAT(seen(), testing::IsEmpty()) << "the old one is gone while the new one loads";
    Step(0.5f);
    EXPECT_THAT(seen(), ElementsAre("tp_Property"));
}

TEST_F(ProfileTest, TheOwnProfileFollowsEveryChange)
{
    const Ref<IPopup> popup = OpenProfile(kMe);
    const SceneObject& page = Page(popup, "tp_Profile/view/toggle");
    EXPECT_EQ(Shown(page, "bankroll/value"), "$1,234,567");
    EXPECT_EQ(Shown(page, "level/exp"), "120/240");
    EXPECT_TRUE(page.FindPart("topcombination/nothing")->IsActive());

    // The line break in the name has to come out as a space, since the label expects one line.
    me->UpdataAccountName("Ada\nL");
    me->UpdatePlayStats({ .bestHand = "Kd Ad Qd Td Jd", .handCnt = 40, .WTSD = 12.5f });
    EXPECT_EQ(Shown(page, "name"), "Ada L");
    EXPECT_EQ(Shown(page, "statistics/myData/WTSD/value"), "12.5%");
    EXPECT_EQ(Shown(page, "topcombination/hand"), "Royal flush");
    std::vector<std::string> cards;
    for (const char* const place : { "1", "2", "3", "4", "5" })
        cards.push_back(page.FindPart("topcombination")->FindPart<Sprite>(place)->SpriteName());
    // The hand arrives unsorted, yet the ace leads and the others rise from ten to king.
    EXPECT_THAT(cards, ElementsAre("Ad", "Td", "Jd", "Qd", "Kd"));
}

TEST_F(ProfileTest, TwoProfilesTakeTheirOwnAnswers)
{
    // The second popup is opened on another target, table, so both are open and waiting at the
    // same time.
    const Ref<IPopup> first = OpenProfile(kFriend), second = OpenProfile(kStranger, ProfilePage::Profile, table);
    GamePacketDispatcher_Response::UserProfile(ProfileOf(kFriend, "Bea"));
    // Answers are matched by UserUniqueID: this refusal concerns player 19 alone, so the first
    // popup still shows its page while the second keeps its page hidden and a message box appears.
    GamePacketDispatcher_Response::UserProfile({ .Result = int16_t(ResultCode::Fail), .UserUniqueID = kStranger });
    Step(0.5f);
    EXPECT_EQ(Shown(Page(first, "tp_Profile/view/toggle"), "name"), "Bea");
    EXPECT_TRUE(Page(first, "tp_Profile/view/toggle").IsActive());
    EXPECT_FALSE(Page(second, "tp_Profile/view/toggle").IsActive());
    EXPECT_TRUE(manager->IsOpenedPopupAllTargets(PopupType::MsgOk, false));
}

TEST_F(ProfileTest, ARefusalThatNamesNobodyEndsTheWaiting)
{
    for (const ProfilePage page : { ProfilePage::Profile, ProfilePage::Property }) {
        const Ref<IPopup> popup = OpenProfile(kStranger, page);
        // The refusal carries no player id, so it can't be matched to a popup by number. Both
        // kinds are sent in either round because the profile page waits for the one and the
        // property page for the other.
        GamePacketDispatcher_Response::UserProfile({ .Result = int16_t(ResultCode::Fail) });
        GamePacketDispatcher_Response::InventoryInfo({ .Result = int16_t(ResultCode::Fail) });
        Step(0.5f);
        IPopup* const message = manager->GetOpenedFirstPopupAllTargets(PopupType::MsgOk);
        ASSERT_NE(message, nullptr);
        // Message and popup are closed and given half a second, or the next round could find the
        // message of this one and pass without its own.
        message->Close();
        popup->Close();
        Step(0.5f);
    }
}

TEST_F(ProfileTest, ThingsStandInLinesOfThree)
{
    const Ref<IPopup> popup = OpenProfile(kMe, ProfilePage::Property);
    Response::InventoryInfo things { .Result = int16_t(ResultCode::Success), .UniqueID = kMe };
    // Slot 3 is left out on purpose: cells are filled one after another, so the four things take
    // the first four cells and leave no gap.
    for (const uint16_t slot : { 1, 2, 4, 5 })
        things.ItemInfoList.Add({ slot, 101 });
    // An empty inventory of another player comes first and must not be taken for the answer this
    // page waits for.
    GamePacketDispatcher_Response::InventoryInfo({ .Result = int16_t(ResultCode::Success), .UniqueID = kStranger });
    GamePacketDispatcher_Response::InventoryInfo(things);
    Step(0.5f);
    const SceneObject& page = Page(popup, "tp_Property/toggle");
    const auto lines = [&page] {
        std::string shown;
        for (const SceneObject* const line : page.FindPart("view/startPos")->Children()) {
            // A cell counts as seen if its line is active, too; its own flag alone would also
            // count cells in a hidden line.
            for (const SceneObject* const cell : line->Children())
                shown += line->IsActive() && cell->IsActive() ? "x" : ".";
        }
        // Nine cells are the first three lines.
        return shown.substr(0, 9);
    };
    EXPECT_EQ(lines(), "xxxx.....");
    EXPECT_EQ(Shown(page, "count"), "4/50");
    EXPECT_FALSE(page.FindPart("sell")->IsActive());
    finger.Tap(*page.FindPart("view/startPos/1/0"));
    Step(0.1f);
    EXPECT_TRUE(page.FindPart("sell")->IsActive());
    EXPECT_EQ(Shown(page, "price/value"), "$25K");

    // Item 0 in slot 5 empties that slot. The chosen thing is gone with it, so the sell button
    // must vanish as well.
    GamePacketDispatcher_Notify::InventoryItemInfo({ Struct::ItemInfo { 5, 0 } }); // it was sold
    EXPECT_EQ(lines(), "xxx......");
    EXPECT_FALSE(page.FindPart("sell")->IsActive());
}

TEST_F(ProfileTest, WhatAnAwardBringsStandsInTheMiddle)
{
    const Ref<IPopup> popup = Open(AchievementInfoPopupData { 13 });
    const SceneObject& row = *popup->FindPart("reward");
    const Label& chips = *row.FindPart<Label>("reward_chips/chips");
    // The content is taken to run from the row's origin to the end of the printed amount, so half
    // of that is the shift to the left: an end at 120 would put the row at -60.
    const float end = chips.Object().LocalPosition().X + chips.PrintedSize().X;
    EXPECT_FLOAT_EQ(row.LocalPosition().X, -end / 2);
}

TEST_F(ProfileTest, TheHighestNewLevelComesFirst)
{
    Notify::UserLevelUpReward message;
    // The levels are added upwards but listed downwards, so level 7 stands in row 0 with 7 * 5000
    // = 35000, printed as "$35K", and level 5 in row 2.
    for (const uint16_t level : { 5, 6, 7 })
        message.Reward.Add({ level, level * 5000u });
    GamePacketDispatcher_Notify::UserLevelUpReward(message);
    Step(0.5f);
    const SceneObject& list =
        *manager->GetOpenedFirstPopup(PopupType::LevelUpReward)->FindPart("rewardBox/reward/rewardtype3/startPos");
    EXPECT_EQ(Shown(list, "0/reward_level"), "Lv.7");
    EXPECT_EQ(Shown(list, "0/chips/reward_chips"), "$35K");
    EXPECT_EQ(Shown(list, "2/reward_level"), "Lv.5");

    manager->GetOpenedFirstPopup(PopupType::LevelUpReward)->Close();
    // A message without rewards still opens the popup, but without the medal.
    GamePacketDispatcher_Notify::UserLevelUpReward({});
    Step(0.5f);
    EXPECT_FALSE(manager->GetOpenedFirstPopup(PopupType::LevelUpReward)->FindPart("frame/medal")->IsActive());
}

// --- achievements

namespace {
class AchievementTest : public ProfileTest {
protected:
    // With justChanged false the state is set without a notice, as for what was reached before the
    // login.
    void Tell(uint16_t achievement, AchievementStates state, bool justChanged = true)
    {
        achievements.UpdateState({ achievement, uint16_t(state), 1 }, justChanged);
    }
    // Those that appear within this time.
    std::vector<std::string> Notices(float seconds)
    {
        std::vector<std::string> titles;
        for (float time = 0; time < seconds; time += 0.2f) {
            Step(0.2f);
            const IPopup* const notice = manager->GetOpenedFirstPopup(PopupType::AchievementNotice);
            const std::string title = notice ? notice->FindPart<Label>("plate/title")->Text() : "";
            // A notice stays up for several steps of 0.2 seconds, so its title is added when it
            // differs from the last one. Two notices in a row with the same title would count as
            // one.
            if (!title.empty() && (titles.empty() || titles.back() != title))
                titles.push_back(title);
        }
        return titles;
    }
    // Turns a missing entry into -1, so that "nothing found" can be compared like an index.
    static int Place(const AchievementSystem::Data* data) { return data ? data->arrIndex : -1; }

    AchievementSystem& achievements = *AchievementSystem::Instance();
};
} // namespace

TEST_F(AchievementTest, RewardsAreFoundRoundTheList)
{
    achievements.LoadList();
    // Twenty places over four categories are five each, so index 3 is the bottom row of the first
    // category and index 4 the gap, which has no data.
    EXPECT_EQ(achievements.count(), 20); // four categories of three, each with a gap behind it
    EXPECT_EQ(achievements.GetDataBySortedArrIndex(4), nullptr);
    EXPECT_EQ(achievements.GetDataBySortedArrIndex(3)->slotPos, AchievementSystem::SlotPosition::Bottom);
    EXPECT_EQ(Place(achievements.GetNextClaimable(0)), -1);
    Tell(12, AchievementStates::Claim);
    // The search begins at the given place itself and goes on from the start after the end:
    // achievement 12 stands at 2 and is found from 0, 2, 3 and 19. Places outside the list, 20 and
    // -1, find nothing.
    for (const auto& [from, found] : { std::pair(0, 2), { 2, 2 }, { 3, 2 }, { 19, 2 }, { 20, -1 }, { -1, -1 } })
        EXPECT_EQ(Place(achievements.GetNextClaimable(from)), found) << from;
}

TEST_F(AchievementTest, WhatIsReachedNowIsToldOnceAndInTurn)
{
    // Four of these five calls bring no new notice or only one: 11 is silent, 12 is told twice but
    // shown once, and 21 is complete rather than claimable. That leaves 12 and 13, in the order
    // they were told.
    Tell(11, AchievementStates::Claim, false); // at the login
    Tell(12, AchievementStates::Claim);
    Tell(12, AchievementStates::Claim);
    Tell(13, AchievementStates::Claim);
    Tell(21, AchievementStates::Complete);
    EXPECT_THAT(Notices(12), ElementsAre("Brave heart", "Royal!"));

    // What waits belongs to the player before.
    Tell(22, AchievementStates::Claim);
    Tell(23, AchievementStates::Claim);
    // Another PlayerUid drops the notices still waiting. Three were told but two titles come: one
    // was already on its way to the screen, 23 was behind it, and 31 belongs to the new player.
    me->UpdateLoginData({ .PlayerUid = kStranger });
    Tell(31, AchievementStates::Claim);
    EXPECT_THAT(Notices(12), ElementsAre("Rising star", "Small talk"));
    // The states are reset with the player, so 12 is no longer claimable.
    EXPECT_EQ(achievements.GetDataByAchievementIdx(12)->state, AchievementStates::Progress);
}

TEST_F(AchievementTest, TheListStopsAtItsEnd)
{
    achievements.LoadList();
    // count() - 2 is 18, the last place with an achievement; behind it lies the closing gap, which
    // has no idx to take.
    Tell(achievements.GetDataBySortedArrIndex(achievements.count() - 2)->scriptData->idx, AchievementStates::Claim,
        false);
    const Ref<IPopup> popup = OpenProfile(kMe, ProfilePage::Achievement);
    const ScrollArea& list = *Page(popup, "tp_Achievement").FindPart<ScrollArea>("contents/view");
    const Vector4 view = list.GetPanel().FinalClipRegion();
    // The region holds its centre in Y and its height in W, so this is its lower edge: a centre at
    // -50 and a height of 400 give -250, and the content must reach down at least that far.
    EXPECT_LE(list.ContentBounds().Min.Y, view.Y - view.W / 2) << "nothing is seen below the last row";
}

TEST_F(AchievementTest, TheLastRowOfACategoryStaysRoundWhenTouched)
{
    achievements.LoadList();
    const Ref<IPopup> popup = OpenProfile(kMe, ProfilePage::Achievement);
    int last = 0;
    for (Button* const button : Page(popup, "tp_Achievement").GetComponentsBelow<Button>()) {
        const auto* const sprite = button->Object().GetComponent<Sprite>();
        // The sprite is used unchecked, so each button below this page needs one on its own
        // object.
        if (sprite->SpriteName() != "right_box_bottom2")
            continue;
        ++last;
        // Pressing and letting go may change the sprite; the normal look must bring back the row's
        // own one rather than that of a middle row.
        button->SetLook(Button::Look::Pressed);
        button->SetLook(Button::Look::Normal);
        EXPECT_EQ(sprite->SpriteName(), "right_box_bottom2");
    }
    // Without this count the test would pass even if no such row were found.
    EXPECT_GT(last, 0);
}

TEST_F(AchievementTest, AClaimMayBeTriedAgainUntilItsRewardHasCome)
{
    Tell(11, AchievementStates::Claim, false);
    const Ref<IPopup> popup = OpenProfile(kMe, ProfilePage::Achievement);
    // Looks the button up anew at each call, as the rows may change with a state. Achievement 11
    // is the one set to be claimed, so the first enabled button of this name is taken for its own.
    const auto claim = [&popup] {
        for (Button* const button : Page(popup, "tp_Achievement").GetComponentsBelow<Button>()) {
            if (button->Object().Name() == "claim" && button->IsEnabled())
                return button;
        }
        // The cast gives both returns the same type, which a lambda without a declared return type
        // needs.
        return static_cast<Button*>(nullptr);
    };
    ASSERT_TRUE(claim());
    finger.Tap(claim()->Object());
    Step(0.1f);
    EXPECT_TRUE(claim()) << "without a connection nothing comes of it";
    // The completed state, not the tap, is what takes the button away.
    Tell(11, AchievementStates::Complete);
    EXPECT_FALSE(claim());
}
