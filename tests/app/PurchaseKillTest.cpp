/*
 * Kills a buying client again and again and checks that each player ends up with exactly the packs
 * he paid for. The parent test starts the disabled test as a process of its own, passing a folder
 * and a seed through the environment, waits until a sale appears in the folder and kills the
 * process shortly after. The folder is what the runs share: the store's book, the client's saved
 * purchases and the accounts. A last run with seed 0 buys nothing and lets the rest arrive, before
 * the bankrolls are compared with the sales.
 */
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

#include "base/plugin/NativePluginManager.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/LastLoginData.h"
#include "engine/basics/Random.h"
#include "engine/files/Files.h"
#include "shop/ShopPopup.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/player/Client.h"
#include "tests/app/OneRun.h"
#include "tests/app/StoreReport.h"

namespace {
constexpr char kFolder[] = "PURCHASE_TEST_FOLDER", kSeed[] = "PURCHASE_TEST_SEED";
constexpr char kPack[] = "chips_02";
constexpr uint64_t kPackChips = 50000;

struct Sale {
    std::string TransactionID;
    uint64_t Buyer = 0;
    bool IsReported = false;
};

// What the store knows, whoever is killed.
class StoreBook {
public:
    explicit StoreBook(const std::string& folder)
        : _file(folder + "/store.txt")
    {
    }
    void Sell(const std::string& id, uint64_t buyer) const { Add("sold " + id + " " + std::to_string(buyer)); }
    // The 0 fills the buyer's place, because Sales reads three words for each entry.
    void NoteReport(const std::string& id) const { Add("reported " + id + " 0"); }

    // Reads the file anew on each call, so the parent sees what the running client has sold.
    std::vector<Sale> Sales() const
    {
        std::vector<Sale> sales;
        std::ifstream lines(_file);
        std::string what, id;
        for (uint64_t buyer = 0; lines >> what >> id >> buyer;) {
            if (what == "sold")
                sales.push_back({ id, buyer });
            else
                std::ranges::find(sales, id, &Sale::TransactionID)->IsReported = true;
        }
        return sales;
    }

private:
    // Opened, written and flushed for each line, so that an entry has reached the system before
    // Add returns and survives the kill.
    void Add(const std::string& line) const { std::ofstream(_file, std::ios::app) << line + "\n" << std::flush; }

    const std::string _file;
};

// Sells in the running client. Once a report has reached the client, the store need not make it again.
class Store : public Component, public INativePluginEventHandler {
public:
    static void Describe(ComponentInfo&) { }
    void Open(const StoreBook& book)
    {
        _book = &book;
        // After the client's own handler.
        NativePluginManager::Instance()->AddNativePluginHandler(
            NativePluginEventType::BillingInAppBillingResponse, this);
        dynamic_cast<DesktopHost&>(*NativeHost::Current())
            .Replace("buyProduct", [&book](const NativeHost::Arguments& arguments) {
                // What stands before the first '|' is the transaction's ID, so "a1|x" is sold as
                // "a1". The buyer is whoever is logged in at this moment.
                const auto& text = std::get<std::string>(arguments.at(0));
                book.Sell(text.substr(0, text.find('|')), MyUserData::Instance()->playerUid());
            });
    }
    void Report() const
    {
        for (const Sale& sale : _book->Sales()) {
            if (!sale.IsReported)
                ReportPayment(sale.TransactionID, kPack);
        }
    }
    void ReportLastAgain() const
    {
        // Made whether or not the sale was already reported, to test that a second report brings
        // no second pack.
        if (const auto sales = _book->Sales(); !sales.empty())
            ReportPayment(sales.back().TransactionID, kPack);
    }
    void OnNativePluginEvent(const std::string&, const NativePluginData& data) override
    {
        // A sale counts as reported only now, after the client's own handler has run; a kill
        // before that leaves it to the next Report.
        if (data.contains("payLoad"))
            _book->NoteReport(data.at("payLoad"));
    }

private:
    const StoreBook* _book = nullptr;
};

// One start of the client, in which somebody buys a pack; with the seed 0 everybody looks whether his chips are there.
class Visit {
public:
    Visit(const std::string& folder, uint64_t seed)
        : _book(folder)
        , _client(folder, 1280, 720, true)
        , _random(seed)
    {
        _client.Step(App::kFrame);
        _store = &SceneObject::Create("store").AddComponent<Store>();
        _store->Open(_book);
        if (Chance())
            _store->Report(); // in the first scene
        if (Chance())
            _store->ReportLastAgain();
        _client.WaitForMenu();
    }
    void BuyUntilKilled()
    {
        const auto players = Players();
        if (players.size() < 2)
            LogInAs("");
        else if (Chance())
            LogInAs(players[size_t(_random.Range(0, 2))]);
        // Comes after the change of player, so a sale to the one may be reported while the other
        // is logged in.
        if (Chance())
            _store->Report();
        ShopProductManager::Instance()->RequestCashProductList({});
        _client.Step(1);
        const size_t sold = _book.Sales().size();
        _client.Servers.Game().Pass();
        _client.Servers.Game().Delay(_random.Range(0.0f, 20.0f)); // the verdict
        ShopProductManager::Instance()->BuyCashProduct(kPack, &ShopPopup::OnCashBuyCallback);
        EXPECT_TRUE(_client.WaitFor([&] { return _book.Sales().size() > sold; }));
        _client.Step(_random.Range(0.0f, 0.5f));
        _store->Report();
        if (Chance())
            _store->ReportLastAgain();
        // Keeps the process going for the parent to kill; a run that ended well by itself would
        // fail there.
        _client.Step(600);
    }
    void LetAllArrive()
    {
        _store->Report();
        for (const std::string& key : Players())
            LogInAs(key);
    }

private:
    bool Chance() { return _random.Range(0, 2) == 1; }
    void LogInAs(const std::string& key)
    {
        UserData::lastLogin->SetLastLogin("Guest", "", key);
        GameClient::Instance()->Login();
        _client.Step(5);
    }
    // The keys with which they log in.
    std::vector<std::string> Players()
    {
        std::vector<std::string> keys;
        // The list is filled once for each player visited, so a key comes once as long as one
        // client is connected.
        _client.Servers.ForEachPlayer([&](Player&) {
            for (const PlayerAccount& account : _client.Servers.Accounts().All()) {
                if (!account.IsBot())
                    keys.push_back(*account.AccessKey);
            }
        });
        return keys;
    }

    // Declared first and so destroyed last, since the store keeps a pointer to it.
    const StoreBook _book;
    Client _client;
    Ref<Store> _store;
    Random _random;
};
} // namespace

TEST(PurchaseKillTest, DISABLED_OneRun)
{
    const char *const folder = getenv(kFolder), *const seed = getenv(kSeed);
    ASSERT_TRUE(folder && seed);
    Visit visit(folder, std::stoull(seed));
    if (std::stoull(seed) == 0)
        visit.LetAllArrive();
    else
        visit.BuyUntilKilled();
}

// The client is killed at random between the store's yes and the server's verdict. The store reports early, late or
// twice, and two players take turns. PURCHASE_KILLS=200 takes a quarter of an hour.
TEST(PurchaseKillTest, EveryPackThatIsPaidArrivesOnce)
{
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-kills-" + std::to_string(getpid()));
    Files::CreatePrivateFolder(folder);
    const auto launch = [&](int seed) {
        return OneRun::Launch("PurchaseKillTest.DISABLED_OneRun",
            { std::string(kFolder) + "=" + folder, std::string(kSeed) + "=" + std::to_string(seed) });
    };
    const StoreBook book(folder);
    const char* const wanted = getenv("PURCHASE_KILLS");
    const int kills = wanted ? std::stoi(wanted) : 5;
    Random random(1);
    int runs = 0;
    for (int inBetween = 0; inBetween < kills;) {
        const pid_t process = launch(++runs);
        // Each run sells one pack, so run n is ready when the book holds n sales. At 1 ms a turn
        // the wait gives up after about a minute, and the count below then fails.
        for (int i = 0; i < 60'000 && int(book.Sales().size()) < runs; ++i)
            usleep(1000);
        usleep(useconds_t(random.Range(0, 50'000)));
        kill(process, SIGKILL);
        ASSERT_FALSE(OneRun::WaitFor(process));
        ASSERT_EQ(book.Sales().size(), size_t(runs));
        // With 5 kills wanted, run 25 fails here, so kills that keep missing their moment cannot
        // go on for ever.
        ASSERT_LT(runs, 5 * kills) << "most are killed too late";
        const Sale last = book.Sales().back();
        const auto waiting = PurchaseReceipts(folder + "/data/purchases.json").PaidBy(last.Buyer);
        // A kill counts if it fell before the report was noted, or while the purchase still waited
        // in the client's saved receipts. Later ones add a sale to the book, but not to the count.
        inBetween += !last.IsReported
            || std::ranges::count(waiting, last.TransactionID, &PurchaseReceipts::Purchase::TransactionID) > 0;
    }
    EXPECT_TRUE(OneRun::WaitFor(launch(0)));

    std::map<uint64_t, uint64_t> packs; // by player
    for (const Sale& sale : book.Sales())
        ++packs[sale.Buyer];
    for (const PlayerAccount& account : AccountBook(folder + "/players.db").All()) {
        if (account.IsBot())
            continue;
        // The first one is doubled; what else he was given is less than a pack.
        const uint64_t expected = packs.contains(account.Uid()) ? packs[account.Uid()] + 1 : 0;
        // The division leaves whole packs: after three sales 4 are expected, say 230,000 / 50,000.
        // A lost pack would give 3 and one credited twice 5.
        EXPECT_EQ(account.Profile.Bankroll / kPackChips, expected) << account.Uid();
        packs.erase(account.Uid());
    }
    // A buyer left over here has sales in the book but no account in the player file.
    EXPECT_TRUE(packs.empty());
    Files::DeleteTree(folder);
}
