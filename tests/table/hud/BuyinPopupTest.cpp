#include "table/hud/BuyinPopup.h"

#include "client/GameClient.h"
#include "client/MyUserData.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "engine/view/Widget.h"
#include "protocol/LoginMessages.h"
#include "standin/game/StandIn.h"
#include "table/model/HoldemGameManager.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
constexpr uint64_t kMe = 1001;

// A ring table with blinds of 50 and 100 that takes 2,000 to 20,000 chips, and a server that hears what is sent.
class BuyinPopupTest : public PopupTest {
protected:
    BuyinPopupTest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        stakes.Create(setup.Folders.Data + "/stakes.db");
        stakes.NonQuery("create table holdem_ring_buyin(idx, sblind_money, min_buyin_money, max_buyin_money)");
        stakes.NonQuery("create table holdem_tournament_buyin(idx, buyin_money, tax_rate)");
        stakes.NonQuery("insert into holdem_ring_buyin values(3, 50, 2000, 20000), (4, 500, 10000, 100000)");
        GameScript::gameBuyinData = std::make_unique<GameBuyinScript>(&stakes);

        client->Init();
        client->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        me->UpdateLoginData({ .PlayerUid = kMe, .Bankroll = 12345 });
        tables->Init();
        Step(0.1f);
        ++number;
        Join(3, 100);
    }
    void Join(int stake, uint64_t bigBlind)
    {
        tables->Object().SetActive(false); // nobody builds a view
        tables->CreateTable({ number,
                                std::make_shared<TableCondition>(
                                    Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, stake) },
            true);
        tables->Object().SetActive(true);
        Notify::GameChangeTableBlindMoney blinds;
        blinds.TableBlindMoney = { bigBlind / 2, bigBlind };
        tables->GetTableCtrler(number)->ChangeTableBlindMoney(blinds);
    }
    void SitDown(uint64_t stack)
    {
        Notify::GameJoinPlayer join;
        join.JoinPlayer.PlayerUid = kMe;
        join.JoinPlayer.SeatNumber = 2;
        join.JoinPlayer.StackMoney = stack;
        tables->GetTableCtrler(number)->JoinPlayer(join);
    }

    void Open(BuyinType reason = BuyinType::BuyinFromObserver)
    {
        popup = PopupTest::Open(BuyinPopup::CreateData(reason, number, 2));
        slider = Part<Slider>("slider");
    }
    template <class T> Ref<T> Part(const char* path) { return popup->Object().Find<T>(path); }
    void Tap(const char* path)
    {
        finger.Tap(*popup->Object().Find(path));
        Step(0.5f);
    }
    std::string Amount() { return Part<Label>("amount/amount")->Text(); }
    bool IsGold() { return Part<Widget>("slider/foreground")->GetColour() == Colour::Hex(0xFFC000); }
    // Which of the four are on: rebuy, no rebuy, top-off, no top-off.
    std::string Options()
    {
        std::string on;
        for (const char* const pair : { "autoRebuyin", "autoTopping" }) {
            on += Part<Toggle>((std::string(pair) + "/toggleOn").c_str())->Value() ? '1' : '0';
            on += Part<Toggle>((std::string(pair) + "/toggleOff").c_str())->Value() ? '1' : '0';
        }
        return on;
    }

    static inline uint32_t number = 30; // each test has a table of its own
    Settings settings { setup.Folders.Data };
    kuvbase::GameDB stakes;
    StandIn servers;
    GameClient* const client = GameClient::Instance();
    MyUserData* const me = MyUserData::Instance();
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    Ref<IPopup> popup;
    Ref<Slider> slider;
};
} // namespace

TEST_F(BuyinPopupTest, BeginsWithWhatTheBankCovers)
{
    const std::tuple<uint64_t, const char*, bool> kCases[] = { { 12345, "$12,300", true }, { 50000, "$20,000", true },
        { 1000, "$2,000", false } };
    for (const auto& [bankroll, amount, isGold] : kCases) {
        me->UpdateBankroll(bankroll);
        ++number;
        Join(3, 100);
        Open();
        EXPECT_EQ(Amount(), amount);
        EXPECT_EQ(IsGold(), isGold) << amount;
        me->UpdateBankroll(isGold ? 0 : 2000);
        EXPECT_NE(IsGold(), isGold) << amount;
        popup->Close();
        Step(0.5f);
    }
}

TEST_F(BuyinPopupTest, ChoosesWholeBigBlinds)
{
    Open();
    slider->SetValue(float(7649 - 2000) / 18000);
    EXPECT_EQ(Amount(), "$7,600");
    // No amount slips to the one below because a position is rounded.
    for (uint64_t blinds = 20; blinds <= 200; ++blinds) {
        slider->SetValue(float(blinds * 100 - 2000) / 18000);
        EXPECT_EQ(Amount(), "$" + Money(blinds * 100).ToString(","));
    }
    slider->SetValue(float(8660 - 2000) / 18000); // 0.37
    Tap("next");
    EXPECT_EQ(Amount(), "$11,000");
    Tap("prev");
    Tap("prev");
    EXPECT_EQ(Amount(), "$7,400");
}

TEST_F(BuyinPopupTest, TopOffNeedsRebuy)
{
    Open();
    EXPECT_EQ(Options(), "0100");
    const std::pair<const char*, const char*> kTaps[] = { { "autoTopping/toggleOn", "0100" },
        { "autoRebuyin/toggleOn", "1001" }, { "autoTopping/toggleOn", "1010" }, { "autoTopping/toggleOn", "1010" },
        { "autoRebuyin/toggleOff", "0100" }, { "autoTopping/toggleOff", "0100" } };
    for (const auto& [toggle, options] : kTaps) {
        Tap(toggle);
        EXPECT_EQ(Options(), options) << toggle;
    }
}

TEST_F(BuyinPopupTest, RemembersEachTableWhileItIsTheSame)
{
    Open();
    slider->SetValue(6000.0f / 18000);
    Tap("autoRebuyin/toggleOn");
    Tap("autoTopping/toggleOn");
    Tap("frame/close");
    Open();
    EXPECT_EQ(Amount(), "$8,000");
    EXPECT_EQ(Options(), "1010");
    Tap("frame/close");

    tables->DestroyTable(number);
    Step(0.5f);
    TakeExceptions(); // there is no menu to go back to
    Join(4, 1000);
    Open();
    EXPECT_EQ(Amount(), "$10,000");
    EXPECT_EQ(Options(), "0100");
}

TEST_F(BuyinPopupTest, AsksForTheSeatAndStaysUntilItIsAnswered)
{
    Open();
    Tap("autoRebuyin/toggleOn");
    servers.TakeReceived();
    Tap("play");
    EXPECT_THAT(servers.TakeReceived(),
        ElementsAre(AllOf(HasSubstr("Request::BuyinGame"), HasSubstr("SeatNumber: 2"), HasSubstr("BuyinMoney: 12300"),
            HasSubstr("BuyinType: 1"), HasSubstr("AutoRebuyin: true"), Not(HasSubstr("AutoTopOff")))));
    EXPECT_TRUE(IsOpen(popup));

    me->UpdateBankroll(12299);
    log.Take();
    Tap("play");
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
    EXPECT_THAT(log.Take(), Contains(HasSubstr("BuyChipsGuide")));
}

TEST_F(BuyinPopupTest, WhoLeavesWithoutChipsGivesUpHisSeat)
{
    const auto isStandUp = Contains(HasSubstr("Request::StandUpGame"));
    SitDown(0);
    Open(BuyinType::Rebuyin);
    Tap("frame/close");
    EXPECT_THAT(servers.TakeReceived(), isStandUp);

    // The server's answer closes it before the new stack is known.
    Open(BuyinType::Rebuyin);
    Tap("play");
    PopupTest::manager->CloseAllPopups(PopupType::Buyin, false, false);
    Step(0.5f);
    EXPECT_THAT(servers.TakeReceived(), Not(isStandUp));

    tables->GetTableCtrler(number)->LeavePlayer({ .TableNumber = number, .PlayerUid = kMe });
    SitDown(500);
    Open(BuyinType::Rebuyin);
    Tap("frame/close");
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
}
