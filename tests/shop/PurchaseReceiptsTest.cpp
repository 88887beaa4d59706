/*
 * Checks that a paid purchase is remembered on disk until it is granted, whatever happens to the
 * game, the file or the disk. A purchase goes through Begin, which notes the buyer, Keep, which
 * stores the store's receipt, and Settle, which takes the server's verdict; PaidBy lists what
 * still waits for one. Open builds a new object from the same file, so calls chained on it prove
 * that the step before reached the disk.
 */
#include "shop/PurchaseReceipts.h"

#include <filesystem>
#include <fstream>
#include <sched.h>
#include <sys/mount.h>
#include <thread>

#include "engine/files/Files.h"
#include "tests/GameTest.h"

using Verdict = PurchaseReceipts::Verdict;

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
    EXPECT_TRUE(Open().Begin("t1", "chips", 7));
    Open().Keep({ "chips", "t1", "s", "\"data\"" });
    PurchaseReceipts receipts = Open();
    EXPECT_EQ(IdsOf(receipts.PaidBy(8)), "");
    ASSERT_EQ(IdsOf(receipts.PaidBy(7)), "t1 ");
    EXPECT_EQ(receipts.PaidBy(7)[0].PurchaseData, "\"data\"");

    // Trouble at the server decides nothing, and is told once.
    EXPECT_FALSE(receipts.Settle("t1", Verdict::None, 7)->IsFailureTold);
    // False the first time and true the second, though a new object is asked: the mark is in the
    // file, so a restart doesn't tell the player again.
    EXPECT_TRUE(Open().Settle("t1", Verdict::None, 7)->IsFailureTold);
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");

    // A refused one may be paid after all; a granted one is done with.
    EXPECT_TRUE(receipts.Settle("t1", Verdict::Refused, 7));
    // The refusal took the receipt off the waiting ones. Only when the store brings it again, as
    // Keep does next, can it be granted.
    EXPECT_FALSE(receipts.Settle("t1", Verdict::Granted, 7)) << "it waits for no answer";
    EXPECT_TRUE(receipts.Keep({ "chips", "t1", "s", "better" }));
    EXPECT_TRUE(receipts.Settle("t1", Verdict::Granted, 7));
    EXPECT_FALSE(Open().Keep({ "chips", "t1", "s", "better" }));
}

TEST_F(PurchaseReceiptsTest, WithoutANoteAnybodyMayBeTheBuyer)
{
    // No Begin came before, so the receipt has no owner. Trouble at the server leaves it open to
    // player 8, a refusal takes it from him alone, and the grant to 7 closes it for 9 as well.
    Open().Keep({ "chips", "t1", "s", "d" });
    Open().Settle("t1", Verdict::None, 8);
    EXPECT_EQ(IdsOf(Open().PaidBy(8)), "t1 ");
    Open().Settle("t1", Verdict::Refused, 8);
    EXPECT_EQ(IdsOf(Open().PaidBy(8)), "") << "it isn't his";
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");
    EXPECT_TRUE(Open().Settle("t1", Verdict::Granted, 7));
    EXPECT_EQ(IdsOf(Open().PaidBy(9)), "");
}

// Some stores don't say which purchase they mean, and tell more than once.
TEST_F(PurchaseReceiptsTest, WithoutAnIdTheLastOpenPurchaseIsMeant)
{
    PurchaseReceipts receipts = Open();
    // The product must match too: of the three, t2 is for gold, so receipts for chips mean t3
    // first and then t1.
    for (const char* const id : { "t1", "t2", "t3" })
        receipts.Begin(id, id == std::string("t2") ? "gold" : "chips", 7);
    for (const char* const expected : { "t3", "t1" }) {
        const IBillingStore::BuySuccessData receipt { "chips", "", "", std::string("for ") + expected };
        // The same receipt told twice must stay with the same purchase. If the second telling of
        // "for t3" took the next open one, t1 would be used up without payment.
        for (int time = 0; time < 2; ++time) {
            const auto kept = receipts.Keep(receipt);
            ASSERT_TRUE(kept);
            EXPECT_EQ(kept->TransactionID, expected);
        }
        receipts.Settle(expected, Verdict::Granted, 7);
        // Here t1 is still open in the first round, yet the receipt of t3 must not fall to it.
        EXPECT_FALSE(Open().Keep(receipt)) << "its chips are there";
    }
    // Only the gold purchase is open now, and it doesn't fit.
    EXPECT_FALSE(receipts.Keep({ "chips", "", "", "d" }));
}

TEST_F(PurchaseReceiptsTest, PaidOnesOutlastAnyNumberOfOthers)
{
    PurchaseReceipts receipts = Open();
    receipts.Begin("paid", "chips", 7);
    receipts.Keep({ "chips", "paid", "s", "d" });
    // Purchases begun but never paid may be forgotten to keep the file small, a paid one may not.
    for (int i = 0; i < 200; ++i)
        receipts.Begin("t" + std::to_string(i), "chips", 7);
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "paid ");
    EXPECT_LT(Files::Size(file), 20000u);
}

TEST_F(PurchaseReceiptsTest, AWrongByteCostsOneReceiptAtMost)
{
    {
        PurchaseReceipts receipts = Open();
        for (const char* const id : { "t1", "t2", "t3" }) {
            receipts.Begin(id, "chips", 7);
            // The data has quotes and brackets of its own, which mustn't be taken for the end of a
            // record.
            receipts.Keep({ "chips", id, "s", "{\"of\":[{}]}" });
        }
    }
    const Bytes whole = Files::ReadAll(file);
    for (size_t place = 0; place < whole.size(); place += 5) {
        Bytes damaged = whole;
        damaged[place] ^= 2; // a quote becomes a blank
        Files::WriteAll(file, damaged);
        // Opening may change the file, so it is opened once more to see that nothing further is
        // lost.
        const size_t left = Open().PaidBy(7).size();
        ASSERT_GE(left, 2u) << place;
        ASSERT_EQ(Open().PaidBy(7).size(), left) << "the next start has them, too";
    }
    // Half of three equal records is one and a half, so t1 is whole and t2 is cut.
    Files::WriteAll(file, ByteView(whole).first(whole.size() / 2));
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");
}

TEST_F(PurchaseReceiptsTest, ABrokenFileIsPutAside)
{
    Files::WriteText(file, "[{\"trans");
    PurchaseReceipts receipts = Open();
    receipts.Begin("t1", "chips", 7);
    EXPECT_EQ(AsText(Files::ReadAll(file + ".broken")), "[{\"trans");
    // A folder in the file's place can't be read as one either. The name ".broken" is taken by
    // now, so it has to move to ".broken2".
    Files::Delete(file);
    Files::CreateFolder(file);
    EXPECT_TRUE(Open().Begin("t2", "chips", 7));
    EXPECT_TRUE(Files::IsFolder(file + ".broken2"));
}

TEST_F(PurchaseReceiptsTest, WhatCantBeReadForAMomentIsKept)
{
    Open().Keep({ "chips", "t1", "s", "d" });
    const std::string away = file + ".away";
    Files::Rename(file, away);
    // The file is there but reading it fails, which is neither a missing file nor a broken one.
    std::filesystem::create_symlink("/proc/self/mem", file); // there is nothing at its beginning
    PurchaseReceipts receipts = Open();
    Files::Rename(away, file);
    // This object never saw t1. Had it written its own list, the paid receipt would be gone.
    EXPECT_FALSE(receipts.Begin("t2", "chips", 7)) << "nobody must pay";
    EXPECT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");
}

// On a disk of its own, which this thread alone sees.
TEST_F(PurchaseReceiptsTest, AFullDiskTakesNoPurchaseButEachReceipt)
{
    bool hasDisk = false;
    std::thread([&] {
        const std::string& disk = setup.Folders.Data;
        // The mounts are made private first, so that the new disk doesn't show up outside this
        // thread's namespace.
        hasDisk = unshare(CLONE_NEWNS) == 0 && mount("", "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0
            && mount("tmpfs", disk.c_str(), "tmpfs", 0, "size=256k") == 0;
        if (!hasDisk)
            return;
        const auto fill = [&] {
            std::ofstream filler(disk + "/photos", std::ios::app);
            // Flushed after each byte, so the loop ends only when not one more fits.
            while (filler.put('x').flush()) { }
        };
        const std::string receipt(20000, 'r');
        EXPECT_TRUE(Open().Begin("t1", "chips", 7));
        fill();
        // The disk has no free byte left, and still 20000 must find room, because the player has
        // paid already.
        EXPECT_TRUE(Open().Keep({ "chips", "t1", "s", receipt }));
        ASSERT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");
        EXPECT_EQ(Open().PaidBy(7)[0].PurchaseData, receipt);
        fill();
        EXPECT_FALSE(Open().Begin("t2", "chips", 7));
        EXPECT_EQ(IdsOf(Open().PaidBy(7)), "t1 ");
    }).join();
    // Skipping returns from the function it stands in, so it is done here and not inside the
    // thread.
    if (!hasDisk)
        GTEST_SKIP() << "needs the right to mount";
}
