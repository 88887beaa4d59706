/*
 * Tests the popup in which a player chooses how many chips to bring to a table. Tests open it for
 * a reason and a table number, move its slider or tap its parts, and compare the amount shown and
 * the requests that reached the scripted server. The limits here run from $2,000 to $20,000 in
 * steps of 100, and slider positions are fractions of that span of 18,000.
 */
#include "table/hud/BuyinPopup.h"

#include "data/texts/TextId.h"
#include "engine/view/Toggle.h"
#include "protocol/TableMessages.h"
#include "tests/table/hud/StackPopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/LocalizingUILabel.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
class BuyinPopupTest : public StackPopupTest {
protected:
    void Open(BuyinType reason = BuyinType::BuyinFromObserver)
    {
        StackPopupTest::Open(BuyinPopup::CreateData(reason, number, 2));
    }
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
};
} // namespace

TEST_F(BuyinPopupTest, BeginsWithWhatTheBankCovers)
{
    // 12345 is cut to whole hundreds, 50000 is held at the maximum, and 1000 lies below the
    // minimum, so the minimum is shown but not in gold.
    const std::tuple<uint64_t, const char*, bool> kCases[] = { { 12345, "$12,300", true }, { 50000, "$20,000", true },
        { 1000, "$2,000", false } };
    for (const auto& [bankroll, amount, isGold] : kCases) {
        me->UpdateBankroll(bankroll);
        // A fresh number keeps the popup from reusing the amount it remembers for an earlier
        // table.
        ++number;
        Join(3, 100);
        Open();
        EXPECT_EQ(Amount(), amount);
        EXPECT_EQ(IsGold(), isGold) << amount;
        // The colour must follow the bank while the popup is open; 2000 just covers the minimum.
        me->UpdateBankroll(isGold ? 0 : 2000);
        EXPECT_NE(IsGold(), isGold) << amount;
        popup->Close();
        Step(0.5f);
    }
}

TEST_F(BuyinPopupTest, OffersASeatOnlyToWhoHasNone)
{
    // Closes the popup after reading the button, so that the next reason opens a new one.
    const auto offer = [this](BuyinType reason) {
        Open(reason);
        const auto number = TextId(Part<LocalizingUILabel>("play/face/text")->Idx());
        Tap("frame/close");
        return number;
    };
    EXPECT_EQ(offer(BuyinType::Rebuyin), TextId::PlayOn);
    EXPECT_EQ(offer(BuyinType::BuyinFromObserver), TextId::TakeSeat);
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
    // The buttons move in tenths of the span. From 0.37, next leads to 0.5, which is 2000 + 9000;
    // two steps back end at 0.3, which is 2000 + 5400.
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
    // Top-off can't be turned on while rebuy is off, and then neither of its toggles is lit.
    // Turning rebuy on lights "no top-off", and turning it off clears both top-off toggles again.
    // Tapping a lit toggle changes nothing.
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
    // The number is the same but the table is new, so neither the amount nor the options may carry
    // over.
    Join(4, 1000);
    Open();
    EXPECT_EQ(Amount(), "$10,000");
    EXPECT_EQ(Options(), "0100");
}

TEST_F(BuyinPopupTest, AsksForTheSeatAndStaysUntilItIsAnswered)
{
    Open();
    Tap("autoRebuyin/toggleOn");
    // One short of the chosen $12,300, so the player is offered chips instead of the seat.
    me->UpdateBankroll(12299);
    PlayAndBeOfferedChips();

    me->UpdateBankroll(12300);
    Tap("play");
    Tap("play");
    // The matcher expects exactly one request, so the second tap must send nothing while the first
    // is unanswered.
    EXPECT_THAT(servers.TakeReceived(),
        ElementsAre(AllOf(HasSubstr("Request::BuyinGame"), HasSubstr("SeatNumber: 2"), HasSubstr("BuyinMoney: 12300"),
            HasSubstr("BuyinType: 1"), HasSubstr("AutoRebuyin: true"), Not(HasSubstr("AutoTopOff")))));
    EXPECT_TRUE(IsOpen(popup));
}

TEST_F(BuyinPopupTest, NothingIsBoughtWithoutKnownLimits)
{
    Open();
    popup->Close();
    Step(0.5f);
    ++number;
    Join(77, 100); // a stake that only newer data has
    Open();
    servers.TakeReceived();
    Tap("play");
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
    EXPECT_THAT(events, Contains("open AppUpdate"));
}

TEST_F(BuyinPopupTest, WhoLeavesWithoutChipsGivesUpHisSeat)
{
    const auto isStandUp = Contains(HasSubstr("Request::StandUpGame"));
    // Seated without chips, so closing the popup must send the request to stand up.
    SitDown(0);
    Open(BuyinType::Rebuyin);
    Tap("frame/close");
    EXPECT_THAT(servers.TakeReceived(), isStandUp);

    // He has bought some, and the server's answer is late.
    Open(BuyinType::Rebuyin);
    // The purchase is still on its way when the popup closes; standing up now would give away the
    // seat just paid for.
    Tap("play");
    Tap("frame/close");
    EXPECT_THAT(servers.TakeReceived(), Not(isStandUp));

    // Frees the seat first, so that he can sit down again, now with chips. Closing then sends
    // nothing at all.
    tables->GetTableCtrler(number)->LeavePlayer({ .TableNumber = number, .PlayerUid = kMe });
    SitDown(500);
    Open(BuyinType::Rebuyin);
    Tap("frame/close");
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
}
