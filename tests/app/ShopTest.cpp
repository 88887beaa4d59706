#include <atomic>
#include <filesystem>
#include <gmock/gmock.h>

#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/texts/TextId.h"
#include "data/user/LastLoginData.h"
#include "engine/ads/ScriptedAdSdk.h"
#include "engine/files/Files.h"
#include "engine/host/DesktopHost.h"
#include "protocol/EventMessages.h"
#include "protocol/GameTypes.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "shop/FirstPurchase.h"
#include "shop/ShopProductManager.h"
#include "shop/ShopSubGroupButton.h"
#include "shop/TapjoyManager.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"
#include "standin/player/Client.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableUI.h"
#include "table/space/GameSpaceManager.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/ShopPopupData.h"

using testing::Each;
using testing::Pair;

namespace {
// Goes shopping in the running client.
class ShopTest : public testing::Test {
protected:
    ShopTest() { Files::CreatePrivateFolder(_folder); }
    ~ShopTest() override
    {
        client.reset();
        Files::DeleteTree(_folder);
    }

    // Can be called again within a test: the folder stays, so the same player comes back with what
    // he owns, while the bankroll is set anew.
    void Start(uint64_t bankroll = 1000000)
    {
        client.reset();
        client = std::make_unique<Client>(_folder, 1280, 720, true);
        ASSERT_TRUE(client->WaitForMenu());
        client->Servers.ForEachPlayer([bankroll](Player& player) {
            // ChangeBankroll takes a difference. With signed numbers it may be negative: from
            // 650000 to 1000 it is -649000.
            player.ChangeBankroll(int64_t(bankroll) - int64_t(player.Account.Profile.Bankroll));
        });
        client->Step(1);
    }
    void Tap(std::initializer_list<const char*> texts)
    {
        for (const char* const text : texts) {
            client->TapText(text);
            client->Step(1);
        }
    }
    void OpenShop(ShopGroup group, uint64_t receiver, const char* name = "")
    {
        UIManager::Instance()->OpenPopupCurrentTable(ShopPopupData { group, receiver, {}, name });
        client->Step(2);
    }
    // Somebody else at the table where the player has sat down.
    uint64_t JoinTable()
    {
        client->Servers.Play().StopThinking();
        client->Tap("bottom/play");
        // Table() may be empty until the player sits, hence the first check. A thrown exception
        // ends the test; ASSERT can't be used in a function that returns a value.
        if (!client->WaitFor([] { return Table() && Table()->players().size() > 1; }))
            throw std::runtime_error("nobody else has sat down");
        client->Step(3);
        const auto players = Table()->players();
        return players[players.front()->isMyPlayer() ? 1 : 0]->info().playerUid;
    }
    // On the button that buys for him.
    static std::string For(uint64_t uid) { return "For " + Table()->GetPlayerData(uid)->info().accountName; }
    static uint64_t Me() { return MyUserData::Instance()->playerUid(); }
    static uint64_t Bankroll() { return MyUserData::Instance()->bankroll().Value; }
    static TablePtr Table()
    {
        HoldemGameManager* const tables = HoldemGameManager::Instance();
        return tables->GetTableData(tables->currentTableNumber);
    }
    // Asks the server and not the client's own list. The account has to exist. The items are added
    // once per connected player, so the result is right for the one client of these tests and
    // empty when nobody is connected.
    std::vector<uint32_t> PropertyOf(uint64_t uid)
    {
        std::vector<uint32_t> items;
        client->Servers.ForEachPlayer([&](Player&) { // on the servers' thread
            const auto account = client->Servers.FindAccount(uid);
            for (const Struct::ItemInfo& item : account->Property.Items)
                items.push_back(item.ItemIndex);
        });
        return items;
    }

    std::unique_ptr<Client> client;

private:
    const std::string _folder = std::filesystem::temp_directory_path() / ("poker-shop-" + std::to_string(getpid()));
};
} // namespace

TEST_F(ShopTest, ThingsStandAtTheSeats)
{
    Start();
    const uint64_t bot = JoinTable();
    const auto items = [this] { // at the seats, as the next guest will find them
        std::map<uint64_t, uint32_t> found;
        client->Servers.ForEachPlayer([&](Player&) {
            for (const auto& sitter : client->Servers.Tables().Find(Table()->tableNumber())->Sitters())
                found[sitter.PlayerUid] = sitter.TableItemIndex;
        });
        return found;
    };

    uint64_t before = Bankroll();
    const SceneObject& table = HoldemGameManager::Instance()->GetCurrentTableCtrler()->tableUI()->Object();
    const int seat = Table()->GetPlayerData(bot)->info().seatNumber;
    client->Tap(*table.FindPart("table/players/player_" + std::to_string(seat) + "/player_frame/frame/item/empty"));
    Tap({ "Snacks", "Donut", For(bot).c_str() });
    EXPECT_EQ(items()[bot], 22u);
    EXPECT_EQ(before - Bankroll(), 300u);
    EXPECT_FALSE(Client::FindText("Snacks")) << "the shop closes with the purchase";

    before = Bankroll();
    OpenShop(ShopGroup::Table, bot);
    Tap({ "Drinks", "Coffee", "For everyone" });
    EXPECT_THAT(items(), Each(Pair(testing::_, 11u)));
    // A coffee is paid for each seated player, the buyer included: with three at the table it
    // comes to 600.
    EXPECT_EQ(before - Bankroll(), 200 * Table()->players().size());
}

TEST_F(ShopTest, ALateAnswerLeavesTheNextQuestionOpen)
{
    Start();
    const uint64_t ada = Bot::FirstAccount(3).Uid(), ben = Bot::FirstAccount(4).Uid();
    const auto ask = [this](uint64_t uid, const char* name) {
        UIManager::Instance()->OpenPopupCurrentTable(
            ShopBuyConfirmPopupData { int16_t(ItemGroup::Property), 0, 1101, uid, name });
        client->Step(1);
    };
    ask(ada, "Ada");
    // The answer for Ada comes 3 later. The steps after the tap add up to 1 + 1 + 2 = 4, so it
    // comes while the question about Ben is open. The first OK closes its message, and the
    // question must still be there.
    client->Servers.Game().Delay(3);
    Tap({ "For Ada" });
    client->PressBack();
    ask(ben, "Ben");
    client->Step(2);
    Tap({ "OK", "For Ben", "OK" });
    for (const uint64_t uid : { ada, ben })
        EXPECT_THAT(PropertyOf(uid), testing::Contains(101));
}

TEST_F(ShopTest, ALateAnswerIsReadAtTheTableWhereItWasAskedFor)
{
    Start();
    const uint64_t bot = JoinTable();
    GameClient::Instance()->SendPacket(Request::StandUpGame { .TableNumber = Table()->tableNumber() });
    client->Step(5);
    // Leaves exactly 100 chips, less than a coffee for one seat.
    client->Servers.ChangeBankroll(Me(), 100 - int64_t(Bankroll()));
    OpenShop(ShopGroup::Table, bot);
    client->Servers.Game().Delay(3);
    Tap({ "Coffee", "For everyone" });
    // One step has passed since the tap and four follow, 5 in all against a delay of 3, so the
    // answer comes at the slot machine. The offer of more chips has to wait until the player
    // returns to the table.
    GameSpaceManager::Instance()->Move(1, true); // to the slot machine
    client->Step(4);
    EXPECT_FALSE(Client::FindText("More chip packs"));
    GameSpaceManager::Instance()->Move(0, true);
    client->Step(2);
    EXPECT_TRUE(Client::FindText("More chip packs"));
}

TEST_F(ShopTest, APresentIsForTheSamePlayerAfterBuyingChips)
{
    Start(1000);
    const uint64_t ada = Bot::FirstAccount(3).Uid();
    OpenShop(ShopGroup::Property, ada, "Ada");
    // The watch costs 50000 and he has 1000, so the tap leads to the chip packs. The shop stays
    // open through this, and the receiver must still be Ada when the property tab is shown again.
    Tap({ "Gold watch", "For Ada", "More chip packs", "OK" });
    client->Servers.ChangeBankroll(Me(), 1000000);
    client->TapIn(PopupType::Shop, "common/menu/property");
    client->Step(1);
    Tap({ "Gold watch", "For Ada" });
    EXPECT_THAT(PropertyOf(ada), testing::Contains(101));
}

// The pop-ups of a table outlast a login.
TEST_F(ShopTest, WhatMayBeSoldAlreadyIsNotOfferedAgain)
{
    Start();
    JoinTable();
    OpenShop(ShopGroup::Property, Me());
    Tap({ "Homes" });
    // Both ways of losing an answer are tried in the same open shop. The client can't know whether
    // the cottage has been sold, so the button to buy must be gone and a message says that chips
    // may be spent.
    for (const auto trouble : { &AnswerScript::Cut, &AnswerScript::Silence }) {
        Tap({ "Cottage" });
        (client->Servers.Game().*trouble)();
        Tap({ "Buy" });
        client->Step(11); // a new login, or the end of the wait
        EXPECT_FALSE(Client::FindText("Buy"));
        EXPECT_TRUE(Client::FindText("Cottage")) << "the shop stays";
        EXPECT_TRUE(Client::FindText(Text(TextId::ChipsMayBeSpent)));
        Tap({ "OK" });
    }
}

TEST_F(ShopTest, PropertyLasts)
{
    Start();
    const uint64_t bot = Bot::FirstAccount(3).Uid();
    OpenShop(ShopGroup::Property, Me());
    Tap({ "Homes", "Cottage" });
    // Kept as a place on the screen, because after the first tap the button may be gone and its
    // text not found.
    const Vector2 buy = ScriptedFinger::PlaceOf(*Client::FindText("Buy"));
    ScriptedFinger finger;
    finger.Tap(buy);
    finger.Tap(buy); // counts once
    client->Step(1);
    Tap({ "OK" });
    client->PressBack();
    OpenShop(ShopGroup::Property, bot);
    Tap({ "Gold watch", "Buy", "OK" });
    // A second purchase would have cost another 300000, leaving 350000 instead of 650000.
    EXPECT_EQ(Bankroll(), 1000000u - 300000 - 50000);
    Start(1000);
    UIManager::Instance()->OpenPopupCommon(ProfilePopupData { ProfilePage::Property, Me() });
    client->Step(2);
    client->TapIn(PopupType::Profile, "contents/detail/pages/tp_Property/toggle/view/startPos/0/0");
    Tap({ "Sell", "No" });
    client->PressBack();
    EXPECT_EQ(PropertyOf(Me()), std::vector<uint32_t> { 121 });
    EXPECT_THAT(PropertyOf(bot), testing::Contains(101));

    // What he can't pay leads to the smallest pack that is enough.
    OpenShop(ShopGroup::Property, Me());
    // 50000 - 1000 = 49000 chips are lacking, shown as 49K, and the 50K pack is enough for that.
    Tap({ "Gold watch", "Buy" });
    EXPECT_TRUE(Client::FindText("Recommended: 50K"));
    EXPECT_TRUE(Client::FindText("You need 49K more chips.\n[ffff00][FFB72E]Double chips on your first purchase!"));
}

TEST_F(ShopTest, ThePackForNewPlayersIsSoldOnce)
{
    Start(1000);
    dynamic_cast<DesktopHost&>(*NativeHost::Current()).Script.Purchases = { PurchaseAnswer::Buy };
    OpenShop(ShopGroup::Cash, Me());
    const ShopProductManager& shop = *ShopProductManager::Instance();
    // Iterates by reference: the search by index must find the very element in the list, not an
    // equal copy.
    for (const auto& pack : shop.GetCashProductDatas())
        EXPECT_EQ(shop.GetCashProductDatas(pack.index), &pack);
    Tap({ "OK", "$0.99" }); // the first one is doubled
    client->Step(1);
    EXPECT_EQ(Bankroll(), 1000u + 2 * 12000);
    Tap({ "OK" });
    EXPECT_FALSE(Client::FindText("$0.99"));
    EXPECT_TRUE(Client::FindText("$1.99"));
}

TEST_F(ShopTest, OnlyARefusalSaysNothingOfTheFirstPurchase)
{
    Start();
    const auto isOfferedAfter = [&](const Response::EventFirstPurchaseBonusInfo& message) {
        client->Servers.ForEachPlayer([&](Player& player) { player.Send(message); });
        client->Step(1);
        return HasFirstPurchaseBonus();
    };
    EXPECT_FALSE(isOfferedAfter({ .IsRewarded = true }));
    // IsRewarded has the same default here as in the last message, which does turn the offer on;
    // the difference lies in the Result.
    EXPECT_FALSE(isOfferedAfter({ .Result = int16_t(ResultCode::QueryFail) }));
    EXPECT_TRUE(isOfferedAfter({}));
}

TEST_F(ShopTest, AListThatDoesntComeIsAskedForAgain)
{
    Start();
    client->Servers.Game().Silence();
    OpenShop(ShopGroup::Property, Me());
    const auto groups = [] {
        return Client::Opened(PopupType::Shop).Object().GetComponentsBelow<ShopSubGroupButton>().size();
    };
    EXPECT_EQ(groups(), 0u) << "nothing to tap yet";
    // Together with the steps before it, long enough for the client to give up waiting and ask
    // whether to try again.
    client->Step(10);
    Tap({ "Yes" });
    EXPECT_GT(groups(), 0u);
}

TEST_F(ShopTest, ARefusalNeedNotSayOfWhichList)
{
    Start();
    // Group keeps its default, so the client can't learn from the answer which list was refused.
    client->Servers.On<Request::ShopItemSubGroupList>([](Player&, const Request::ShopItemSubGroupList&) {
        return Response::ShopItemSubGroupList { .Result = int16_t(ResultCode::Fail) };
    });
    OpenShop(ShopGroup::Property, Me());
    EXPECT_TRUE(Client::IsOpen(PopupType::TopMsgYesNo));
}

TEST_F(ShopTest, AGroupThatDoesntComeIsAskedForAgain)
{
    Start();
    OpenShop(ShopGroup::Property, Me());
    // The list of groups has already come; the silence meets the products of Homes.
    client->Servers.Game().Silence();
    Tap({ "Homes" });
    EXPECT_FALSE(Client::FindText("Cottage"));
    EXPECT_FALSE(Client::FindText("Gold watch")) << "it belongs to the group before";
    client->Step(10);
    const auto state = [] {
        return ShopProductManager::Instance()->GetProductListState(
            int16_t(ItemGroup::Property), int16_t(ItemSubGroup::House));
    };
    EXPECT_EQ(state(), ShopProductManager::ProductListState::Failed);
    Tap({ "Yes" });
    EXPECT_EQ(state(), ShopProductManager::ProductListState::Succeeded);
    EXPECT_TRUE(Client::FindText("Cottage"));
}

TEST_F(ShopTest, APageLoadsOnceHoweverOftenItIsShown)
{
    Start();
    // Atomic, because the handler counts on the servers' thread while the test reads here.
    std::atomic<int> lists = 0;
    client->Servers.On<Request::ShopItemSubGroupList>([&](Player&, const Request::ShopItemSubGroupList& request) {
        ++lists;
        Response::ShopItemSubGroupList answer { .Result = int16_t(ResultCode::Success), .Group = request.Group };
        answer.SubGroupList.Add(int16_t(ItemSubGroup::House));
        return answer;
    });
    // The first answer, the list of groups, goes through at once; the second is held back for 3,
    // so the tabs change while the page is still loading.
    client->Servers.Game().Pass();
    client->Servers.Game().Delay(3); // its products
    OpenShop(ShopGroup::Property, Me());
    for (const char* const tab : { "freeChips", "property", "freeChips", "property" })
        client->TapIn(PopupType::Shop, std::string("common/menu/") + tab);
    client->Step(3);
    EXPECT_EQ(lists, 1);
}

TEST_F(ShopTest, AChosenGroupComesWhileAnotherTabIsSeen)
{
    Start();
    OpenShop(ShopGroup::Property, Me());
    client->Servers.Game().Delay(3);
    // TapText without a step, unlike Tap, so the answer is still under way when the tab changes.
    client->TapText("Homes");
    client->TapIn(PopupType::Shop, "common/menu/freeChips");
    client->Step(3);
    client->TapIn(PopupType::Shop, "common/menu/property");
    EXPECT_TRUE(Client::FindText("Cottage"));
}

TEST_F(ShopTest, AListLostWithTheConnectionComesAfterTheLogin)
{
    Start();
    client->Servers.Game().Cut();
    OpenShop(ShopGroup::Property, Me());
    client->Step(3); // a new login, which closes the shop
    OpenShop(ShopGroup::Property, Me());
    EXPECT_TRUE(Client::FindText("Homes"));
}

TEST_F(ShopTest, NobodySeesThePacksOfThePlayerBefore)
{
    Start();
    for (const ShopGroup group : { ShopGroup::Cash, ShopGroup::Property }) {
        OpenShop(group, Me());
        client->PressBack();
    }
    UserData::lastLogin->SetLastLogin("Guest", "", ""); // a new one
    GameClient::Instance()->Login();
    client->Step(5);
    for (const auto& [group, product] : { std::pair(ShopGroup::Cash, "$1.99"), { ShopGroup::Property, "Homes" } }) {
        // With the new answer silenced, a product on the screen could only come from lists kept
        // for the player before.
        client->Servers.Game().Silence();
        OpenShop(group, Me());
        EXPECT_FALSE(Client::FindText(product));
        client->Step(10);
        Tap({ "Yes" });
        EXPECT_TRUE(Client::FindText(product));
    }
}

// The pages of an earlier opening are still there while the new ones load.
TEST_F(ShopTest, APresentIsForWhomTheShopWasOpenedLast)
{
    Start();
    const uint64_t bot = Bot::FirstAccount(3).Uid();
    OpenShop(ShopGroup::Property, bot);
    client->PressBack();
    client->Step(1);
    // Keeps the new pages from coming, so the taps land on those opened for the other player; the
    // account checked at the end tells for whom the watch was bought.
    client->Servers.Game().Silence();
    OpenShop(ShopGroup::Property, Me());
    Tap({ "Gold watch", "Buy", "OK" });
    EXPECT_THAT(PropertyOf(Me()), testing::Contains(101));
}

TEST_F(ShopTest, APurchaseIsToldOfWhenItsTableHasGone)
{
    Start(1000);
    auto& host = dynamic_cast<DesktopHost&>(*NativeHost::Current());
    host.Replace("buyProduct", [](const NativeHost::Arguments&) {}); // the player is in the store
    UIManager::Instance()->OpenPopupCurrentTable(BuyChipsGuidePopupData { 10000 });
    client->Step(2);
    client->TapIn(PopupType::BuyChipsGuide, "recommendBtn");
    client->Step(1);
    // The pop-up that began the purchase is gone before the store reports the failure, so the
    // message must not depend on it.
    Client::Opened(PopupType::BuyChipsGuide).Object().Destroy();
    client->Step(1);
    host.RaiseEvent("billing_in_app_billing_response", { { "type", "inAppBillingFailure" }, { "errMsg", "no" } });
    client->Step(1);
    EXPECT_TRUE(Client::IsOpen(PopupType::MsgOk));
}

TEST_F(ShopTest, VideosOfADay)
{
    Start(1000);
    for (int video = 1; video <= 6; ++video) {
        OpenShop(ShopGroup::FreeChips, Me());
        Tap({ "Watch a video" });
        client->Step(6);
        EXPECT_EQ(Bankroll(), 1000u + 1000 * uint64_t(video));
        client->PressBack();
        Tap({ "OK" }); // the chips have arrived
    }
    OpenShop(ShopGroup::FreeChips, Me());
    Tap({ "Watch a video" });
    EXPECT_TRUE(Client::FindText("That was the last video for today. Come back tomorrow!"));
}

TEST_F(ShopTest, EachCouponCountsOnce)
{
    Start(1000);
    const auto redeem = [this](const char* code) {
        OpenShop(ShopGroup::FreeChips, Me());
        Tap({ "Coupon", "Your code" });
        ScriptedFinger().Type(code);
        client->Step(0.5f);
        Tap({ "Send code" });
    };
    redeem("nightowl");
    // The coupon is worth 10000. The check at the end finds the same sum, since neither the
    // repeated nor the invalid code adds to it.
    EXPECT_EQ(Bankroll(), 11000u);
    Tap({ "OK" });
    client->PressBack();
    redeem("nightowl");
    EXPECT_TRUE(Client::FindText("This coupon has already been used."));
    Tap({ "OK" });
    client->PressBack();
    redeem("daybreak");
    EXPECT_TRUE(Client::FindText("This coupon isn't valid. Please check the code."));
    EXPECT_EQ(Bankroll(), 11000u);
}

TEST_F(ShopTest, WhoLeavesTheShopSeesNoAdvertInTheMiddleOfSomethingElse)
{
    Start();
    int adverts = 0;
    TapjoyManager::Instance()->OnPlacementContentShowed.Add([&](const auto&) { ++adverts; });
    double& loading = dynamic_cast<ScriptedAdSdk&>(*AdSdk::Current()).LoadSeconds;
    const auto watch = [&] {
        OpenShop(ShopGroup::FreeChips, MyUserData::Instance()->playerUid());
        Tap({ "Watch a video" });
    };
    loading = 5;
    watch();
    client->PressBack();
    // Twice the 5 it takes to load: the advert is ready by now, but the player has left the shop.
    client->Step(10);
    EXPECT_EQ(adverts, 0);
    // Loading anew would take far longer than the step that watch waits, so the advert shown now
    // must be the one loaded before.
    loading = 1000;
    watch();
    EXPECT_EQ(adverts, 1) << "it is there by now";
}
