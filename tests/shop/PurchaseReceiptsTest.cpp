#include "shop/PurchaseReceipts.h"

#include "engine/files/Files.h"
#include "tests/GameTest.h"

struct PurchaseReceiptsTest : GameTest {
    // After a restart.
    PurchaseReceipts Open() const { return PurchaseReceipts(file); }
    static std::string IdsOf(const std::vector<PurchaseReceipts::Purchase>& purchases)
    {
        std::string ids;
        for (const auto& purchase : purchases)
            ids += purchase.TransactionID + " ";
        return ids;
    }
    const std::string file = setup.Folders.Data + "/purchases.json";
};

TEST_F(PurchaseReceiptsTest, BelongToWhoBeganThePurchase)
{
    Open().Begin("t1", "chips", 7);
    Open().Keep({ "chips", "t1", "s", "\"data\"" }, 8);
    PurchaseReceipts receipts = Open();
    EXPECT_EQ(IdsOf(receipts.PaidBy(8)), "");
    ASSERT_EQ(IdsOf(receipts.PaidBy(7)), "t1 ");
    EXPECT_EQ(receipts.PaidBy(7)[0].PurchaseData, "\"data\"");

    // A refused one may be paid after all; a granted one is done with.
    EXPECT_TRUE(receipts.Settle("t1", false));
    EXPECT_FALSE(receipts.Settle("t1", true)) << "it waits for no answer";
    EXPECT_TRUE(receipts.Keep({ "chips", "t1", "s", "better" }, 7));
    EXPECT_TRUE(receipts.Settle("t1", true));
    EXPECT_FALSE(Open().Keep({ "chips", "t1", "s", "better" }, 7));

    // Begun elsewhere, and told while nobody was logged in.
    Open().Keep({ "chips", "t2", "s", "d" }, 0);
    EXPECT_EQ(IdsOf(Open().PaidBy(9)), "t2 ");
}

// Some stores don't say which purchase they mean.
TEST_F(PurchaseReceiptsTest, WithoutAnIdTheLastOpenPurchaseIsMeant)
{
    PurchaseReceipts receipts = Open();
    for (const char* const id : { "t1", "t2", "t3" })
        receipts.Begin(id, id == std::string("t2") ? "gold" : "chips", 7);
    for (const char* const expected : { "t3", "t1" }) {
        const auto kept = receipts.Keep({ "chips", "", "", "d" }, 7);
        ASSERT_TRUE(kept);
        EXPECT_EQ(kept->TransactionID, expected);
        receipts.Settle(expected, true);
    }
    EXPECT_FALSE(receipts.Keep({ "chips", "", "", "d" }, 7));
}

TEST_F(PurchaseReceiptsTest, PaidOnesOutlastAnyNumberOfOthers)
{
    PurchaseReceipts receipts = Open();
    receipts.Begin("paid", "chips", 7);
    receipts.Keep({ "chips", "paid", "s", "d" }, 7);
    for (int i = 0; i < 200; ++i)
        receipts.Begin("t" + std::to_string(i), "chips", 7);
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "paid ");
    EXPECT_LT(Files::Size(file), 20000u);
}

TEST_F(PurchaseReceiptsTest, ABrokenFileIsPutAside)
{
    Files::WriteText(file, "[{\"trans");
    PurchaseReceipts receipts = Open();
    receipts.Begin("t1", "chips", 7);
    EXPECT_EQ(AsText(Files::ReadAll(file + ".broken")), "[{\"trans");
}
