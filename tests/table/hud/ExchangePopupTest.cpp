/*
 * Drives the pop-up that changes a player's stack through its slider and buttons, and compares the
 * amount shown and the request sent with his stack and bankroll.
 */
#include "table/hud/ExchangePopup.h"

#include "protocol/TableMessages.h"
#include "tests/table/hud/StackPopupTest.h"

using testing::ElementsAre;

namespace {
class ExchangePopupTest : public StackPopupTest {
protected:
    void Open() { StackPopupTest::Open(ExchangePopup::CreateData(number, 2)); }
};
} // namespace

TEST_F(ExchangePopupTest, ChoosesBetweenTheStakesLimitsOrUpToTheStack)
{
    SitDown(5000);
    Open();
    EXPECT_EQ(Amount(), "$5,000");
    // The slider starts at the stake's minimum, not at his stack: 2,000 + 0.33 * 18,000 = 7,940,
    // shown as $7,900.
    slider->SetValue(0.33f);
    EXPECT_EQ(Amount(), "$7,900");
    Tap("next");
    EXPECT_EQ(Amount(), "$9,200"); // 0.4
    slider->SetValue(1);
    EXPECT_EQ(Amount(), "$20,000");
    Tap("frame/close");

    tables->GetTableCtrler(number)->LeavePlayer({ .TableNumber = number, .PlayerUid = kMe });
    SitDown(25000);
    Open();
    // A stack above the stake's maximum of 20,000 becomes the upper end itself.
    EXPECT_EQ(Amount(), "$25,000");
    EXPECT_EQ(slider->Value(), 1);
}

TEST_F(ExchangePopupTest, WhatHeHasChosenStaysWhenHeWins)
{
    SitDown(5000);
    Open();
    slider->SetValue(0.5f);
    EXPECT_EQ(Amount(), "$11,000");
    Notify::GameSyncMoney won;
    won.PlayersMoney.Add({ .SeatNumber = 2, .StackMoney = 80000 });
    tables->GetTableCtrler(number)->SyncMoney(won);
    me->UpdateBankroll(12400);
    EXPECT_EQ(Amount(), "$11,000");
}

TEST_F(ExchangePopupTest, HisStackPaysForAPartOfTheNewOne)
{
    SitDown(3000);
    me->UpdateBankroll(1000);
    Open();
    // Puts the slider on 7,800. A stack of 3,000 and a bankroll of 1,000 fall short of it; with
    // 4,800 they reach it exactly.
    slider->SetValue(float(7800 - 2000) / 18000);
    EXPECT_FALSE(IsGold());
    PlayAndBeOfferedChips();
    EXPECT_TRUE(IsOpen(popup));

    me->UpdateBankroll(4800);
    EXPECT_TRUE(IsGold());
    Tap("play");
    // The request names the whole new stack, not the 4,800 that is added.
    EXPECT_THAT(servers.TakeReceived(),
        ElementsAre("Request::ExchangeStack {TableNumber: " + std::to_string(number) + ", RequestStack: 7800}"));
    EXPECT_FALSE(IsOpen(popup));
}
