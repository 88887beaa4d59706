/*
 * Checks that two texts told after a login appear in one box at a time, the one told last coming
 * first, and that this works again once both have been closed.
 */
#include "client/WhenBack.h"

#include "data/texts/TextId.h"
#include "tests/client/LoginTest.h"

TEST_F(LoginTest, WhatIsToldAfterALoginIsReadOneByOne)
{
    LogIn();
    const auto tell = [] {
        for (const TextId text : { TextId::ChipsMayBeSpent, TextId::SomethingWentWrong })
            WhenBack::Tell(text);
    };
    for (int time = 0; time < 2; ++time) { // the boxes are there already the second time
        tell();
        Step(0.5f);
        EXPECT_EQ(Question(), Text(TextId::SomethingWentWrong));
        TapOk();
        EXPECT_EQ(Question(), Text(TextId::ChipsMayBeSpent));
        TapOk();
        EXPECT_EQ(Question(), "");
    }
}
