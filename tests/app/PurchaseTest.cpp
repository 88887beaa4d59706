#include <filesystem>
#include <gmock/gmock.h>
#include <sstream>

#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/LastLoginData.h"
#include "engine/files/Files.h"
#include "engine/view/Label.h"
#include "protocol/EventMessages.h"
#include "shop/ShopPopup.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/player/Client.h"
#include "tests/app/StoreReport.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

namespace {
constexpr uint64_t kFirstPack = 2 * 50000, kSecondPack = 180000; // the first one is doubled

// One row of the table. Steps are separated by blanks, so a step can't contain one. Messages lists
// the expected OK pop-ups in the order of their opening, and leaving it out means that none may
// appear.
struct PurchaseOrder {
    const char* Name;
    // What happens, one word after the other: see Do.
    const char* Steps;
    uint64_t Chips; // that the buyer has got for his money
    std::vector<std::string> Messages {}; // by their beginnings
};
// GoogleTest finds this by the argument's type and prints the steps of a failed row instead of the
// bytes of the struct.
void PrintTo(const PurchaseOrder& order, std::ostream* out) { *out << order.Steps; }

// The store's and the server's answers in every order.
class PurchaseTest : public testing::TestWithParam<PurchaseOrder> {
protected:
    // The order matters: the client needs its folder, and Bankroll looks for _buyer, so that must
    // be set before _before is read.
    PurchaseTest()
    {
        Files::CreatePrivateFolder(_folder);
        Start();
        _buyer = Me();
        _login = *UserData::lastLogin->GetData("Guest");
        _before = Bankroll();
    }
    ~PurchaseTest() override
    {
        _client.reset();
        Files::DeleteTree(_folder);
    }

    // Carries out one word and then gives the client time to react. Words for the server's answer
    // only prepare it, so they stand before the step that causes the request: in "buy silent pays"
    // the receipt goes unanswered, in "silent buy" the request for a transaction. Words that use
    // _asked need an earlier buy which got as far as the store, for back() and front() are
    // undefined on an empty list.
    void Do(const std::string& word)
    {
        AnswerScript& next = _client->Servers.Game();
        if (word == "buy" || word == "buyMore")
            Buy(word == "buy" ? "chips_02" : "chips_03");
        // --- what the store says of the last purchase, or of the one before it
        else if (word == "pays")
            Pay(_asked.back());
        else if (word == "paysFirst")
            Pay(_asked.front());
        else if (word == "forges")
            Pay({ "unknown", _asked.back().second });
        else if (word == "cancels")
            RaiseStoreEvent({ { "type", "inAppBillingCanceled" } });
        else if (word == "fails")
            RaiseStoreEvent({ { "type", "inAppBillingFailure" }, { "errMsg", "no" } });
        else if (word == "owned")
            RaiseStoreEvent({ { "type", "inAppBillingItemAlreadyOwned" }, { "productId", _asked.back().second } });
        // --- what becomes of the game server's next answer
        else if (word == "silent")
            next.Silence();
        else if (word == "late")
            next.Delay(40);
        else if (word == "cut")
            next.Cut();
        else if (word == "refuse")
            next.Refuse(ResultCode::QueryFail);
        else if (word == "fail")
            AnswerReceipts([](const auto& receipt) {
                // Unlike refuse, which spoils just the next answer, this verdict stays for later
                // receipts too, until a restart brings new servers.
                return Response::CheckPurchaseReceipt { int16_t(ResultCode::Fail), receipt.TransactionID };
            });
        else if (word == "empty")
            AnswerReceipts([](const auto&) { return Response::CheckPurchaseReceipt {}; });
        else if (word == "known")
            AnswerReceipts([](const auto& receipt) {
                return Response::CheckPurchaseReceipt { int16_t(ResultCode::AlreadyProcess), receipt.TransactionID };
            });
        else if (word == "nameless")
            _client->Servers.On<Request::PreparingPurchase>(
                [next = std::make_shared<std::string>()](Player&, const Request::PreparingPurchase& request) {
                    // The first answer has an empty id, later ones have "2", which the purchase at
                    // the end of ExpectOutcome needs. The string is shared because the lambda
                    // isn't mutable and couldn't change a captured string itself.
                    return Response::PreparingPurchase { int16_t(ResultCode::Success), request.StoreProductIndex,
                        std::exchange(*next, "2") };
                });
        else if (word == "away")
            _client->Servers.GoAway();
        else if (word == "back")
            _client->Servers.ComeBack();
        // --- what the player does
        else if (word == "wait")
            _client->Step(40);
        else if (word == "pause") // long enough for a new login
            _client->Pause(120);
        else if (word == "ok")
            Client::Opened(PopupType::MsgOk).Close();
        else if (word == "restart")
            Start();
        else if (word == "restartPaid")
            Start([this] { Pay(_asked.back()); });
        else if (word == "reinstall")
            Reinstall();
        else if (word == "full") // no file can be written in a folder that isn't there
            Files::Rename(_folder + "/data", _folder + "/gone");
        else if (word == "empties")
            Files::Rename(_folder + "/gone", _folder + "/data");
        else if (word == "leave")
            LogInAs({});
        else if (word == "return")
            LogInAs(_login);
        else
            FAIL() << "nobody can " << word;
        _client->Step(2);
    }

    void ExpectOutcome(const PurchaseOrder& order)
    {
        _client->Step(45); // whatever still waits has ended
        EXPECT_EQ(Bankroll() - _before, order.Chips);
        ASSERT_EQ(_messages.size(), order.Messages.size()) << testing::PrintToString(_messages);
        for (size_t i = 0; i < _messages.size(); ++i)
            EXPECT_THAT(_messages[i], testing::StartsWith(order.Messages[i]));
        // Nothing keeps him from the next one.
        const size_t asked = _asked.size();
        // _asked grows only when the request has passed the game server and reached the store, so
        // a purchase still thought to be under way would show here.
        Do("buy");
        EXPECT_EQ(_asked.size(), asked + 1);
    }

private:
    using Asked = std::pair<std::string, std::string>; // the transaction's id, the product

    // The store may have something to tell at once.
    void Start(const std::function<void()>& tell = [] {})
    {
        // Ends the old client first; otherwise make_unique would build the new one while the old
        // still used the same folder.
        _client.reset();
        _client = std::make_unique<Client>(_folder, 1280, 720, true);
        // Comes before the wait for the menu, so a payment told here meets a client that may not
        // be logged in yet.
        tell();
        _client->Servers.On<Request::CheckDailyLoginEvent>([](Player&, const Request::CheckDailyLoginEvent&) {
            return Response::CheckDailyLoginEvent { .Result = int16_t(ResultCode::Success) }; // no chips for that
        });
        ASSERT_TRUE(_client->WaitForMenu());
        // The argument is the transaction's id and the product with a bar between: "7|chips_02" is
        // kept as "7" and "chips_02". The request is merely noted; the store answers when a later
        // word says so.
        Host().Replace("buyProduct", [this](const NativeHost::Arguments& arguments) {
            const auto& text = std::get<std::string>(arguments.at(0));
            _asked.emplace_back(text.substr(0, text.find('|')), text.substr(text.find('|') + 1));
        });
        const auto note = [this](IPopup& popup) {
            if (popup.popupType() == PopupType::MsgOk)
                _messages.push_back(popup.Object().FindPart<Label>("msg")->Text());
        };
        // Pop-ups that opened before this line raise no call, so one that is already open is noted
        // by hand below. That may happen when tell has reported a payment.
        PopupManager::Instance()->onOpened.Add(note);
        if (IPopup* const open = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::MsgOk))
            note(*open);
        // Buy goes straight to the product manager without opening the shop, so the list is asked
        // for here.
        ShopProductManager::Instance()->RequestCashProductList({});
        _client->Step(1);
    }

    // Removes what the app has stored, but the fixture still knows the buyer's login and the
    // purchases asked for, so pays and return work on the old purchase and the old account.
    void Reinstall()
    {
        _client.reset();
        Files::DeleteTree(_folder + "/data");
        Start();
    }

    // Until the next start.
    void AnswerReceipts(Response::CheckPurchaseReceipt (*answer)(const Request::CheckPurchaseReceipt&))
    {
        _client->Servers.On<Request::CheckPurchaseReceiptGoogle>(
            [answer](Player&, const Request::CheckPurchaseReceiptGoogle& request) {
                return answer(*request.PurchaseReceipt);
            });
    }

    static DesktopHost& Host() { return dynamic_cast<DesktopHost&>(*NativeHost::Current()); }
    static uint64_t Me() { return MyUserData::Instance()->playerUid(); }

    static void Buy(const std::string& product)
    {
        ShopProductManager::Instance()->BuyCashProduct(product, &ShopPopup::OnCashBuyCallback);
    }
    static void Pay(const Asked& purchase) { ReportPayment(purchase.first, purchase.second); }

    // A new guest without a login.
    void LogInAs(const LastLoginData::Login& login)
    {
        UserData::lastLogin->SetLastLogin("Guest", login.UniqueId, login.AccessKey);
        GameClient::Instance()->Login();
        _client->Step(5);
    }

    // As the server has it.
    uint64_t Bankroll()
    {
        // Counts the buyer's chips even if another guest is playing. If the buyer isn't connected
        // the result is 0, which is why rows that leave the account end with return.
        uint64_t chips = 0;
        _client->Servers.ForEachPlayer([&](Player& player) {
            if (player.Account.Uid() == _buyer)
                chips = player.Account.Profile.Bankroll;
        });
        return chips;
    }

    const std::string _folder = std::filesystem::temp_directory_path() / ("poker-purchase-" + std::to_string(getpid()));
    std::unique_ptr<Client> _client;
    std::vector<Asked> _asked; // what the store was asked to sell
    std::vector<std::string> _messages;
    LastLoginData::Login _login; // the buyer's
    uint64_t _buyer = 0, _before = 0;
};

TEST_P(PurchaseTest, PaidChipsArriveOnce)
{
    std::istringstream steps(GetParam().Steps);
    for (std::string word; steps >> word;)
        Do(word);
    ExpectOutcome(GetParam());
}

constexpr char kThanks[] = "Thank you!", kNotStarted[] = "The purchase couldn't be started",
               kFailed[] = "The store didn't complete", kLonger[] = "Confirming your purchase is taking longer",
               kNotConfirmed[] = "We couldn't confirm", kUnderWay[] = "A purchase is already under way";

// The order of the words decides. In "known buy pays" the first verdict already says that the
// receipt was processed, and the player is told that it couldn't be confirmed. In "known buy cut
// pays wait" the first answer is lost, and the same verdict on the next try means success. In
// TheServerHasTroubleForLong the restart removes the failing handler, so the receipt finally
// brings its 100000 chips.
const PurchaseOrder kOrders[] = {
    { "Paid", "buy pays", kFirstPack, { kThanks } },
    { "ToldTwice", "buy pays pays", kFirstPack, { kThanks } },
    { "Canceled", "buy cancels", 0 },
    { "Failed", "buy fails", 0, { kFailed } },
    { "CanceledThenPaid", "buy cancels pays", kFirstPack, { kThanks } },
    { "OwnedThenPaid", "buy owned pays", kFirstPack, { kFailed, kThanks } },
    { "TwoTaps", "buy buy pays", kFirstPack, { kUnderWay, kThanks } },
    { "Forged", "buy forges cancels", 0, { kNotConfirmed } },
    { "TwoPacks", "buy pays buyMore pays", kFirstPack + kSecondPack, { kThanks, kThanks } },
    { "TheFirstIsPaidDuringTheSecond", "buy cancels buyMore paysFirst pays", kFirstPack + kSecondPack,
        { kThanks, kThanks } },
    // --- the server
    { "NoTransaction", "silent buy wait", 0, { kNotStarted } },
    { "TransactionRefused", "refuse buy", 0, { kNotStarted } },
    { "TransactionWithoutAnId", "nameless buy", 0, { kNotStarted } },
    { "TransactionTooLate", "late buy wait cancels wait", 0, { kNotStarted } },
    { "NoVerdict", "buy silent pays wait ok", kFirstPack, { kLonger, kThanks } },
    { "TheServerHasTrouble", "buy refuse pays ok", kFirstPack, { kNotConfirmed, kThanks } },
    { "TheServerHasTroubleForLong", "buy fail pays ok pause buyMore cancels restart", kFirstPack,
        { kNotConfirmed, "The deal is done" } },
    { "TheVerdictIsEmpty", "buy empty pays ok buyMore cancels restart", kFirstPack,
        { kNotConfirmed, "The deal is done" } },
    { "VerdictTooLate", "buy late pays wait wait ok", kFirstPack, { kLonger, kThanks } },
    { "AskedAgainAfterAnotherPack", "buy silent pays wait buyMore cancels ok", kFirstPack, { kLonger, kThanks } },
    { "WhatWasPaidComesWithTheNext", "buy silent pays wait buyMore pays", kFirstPack + kSecondPack,
        { kLonger, kThanks, kThanks } },
    // --- the connection
    { "CutBeforeTheStore", "cut buy wait", 0, { kNotStarted } },
    { "CutAfterTheStore", "buy cut pays wait", kFirstPack, { kThanks } },
    { "GivenBeforeTheCut", "known buy cut pays wait", 0, { kThanks } },
    { "KnownBeforeItWasSent", "known buy pays", 0, { kNotConfirmed } },
    { "PaidWithoutAServer", "buy away pays back wait", kFirstPack, { kThanks } },
    // --- the app and its player
    { "PausedInTheStore", "buy pause pays", kFirstPack, { kThanks } },
    { "PausedBeforeTheVerdict", "buy silent pays pause wait", kFirstPack, { kThanks } },
    { "EndedInTheStore", "buy restart pays", kFirstPack, { kThanks } },
    { "EndedInTheStoreWhichTellsAtOnce", "buy restartPaid", kFirstPack, { "The deal is done" } },
    { "EndedBeforeTheVerdict", "buy silent pays restart", kFirstPack, { "The deal is done" } },
    { "PaidWhileAnotherPlays", "buy leave pays return", kFirstPack, { kThanks } },
    { "AnotherPlaysBeforeTheVerdict", "buy silent pays leave wait return", kFirstPack, { kThanks } },
    { "InstalledAnew", "buy reinstall pays return", kFirstPack, { kNotConfirmed, kThanks } },
    { "InstalledAnewAndToldAtOnce", "buy reinstall restartPaid return", kFirstPack, { kNotConfirmed, kThanks } },
    { "NoRoomForTheReceipt", "full buy empties", 0, { kNotStarted } },
};
// GoogleTest takes the row's name as the test's name, so it must be unique and consist of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(, PurchaseTest, testing::ValuesIn(kOrders), [](const auto& info) { return info.param.Name; });
} // namespace
