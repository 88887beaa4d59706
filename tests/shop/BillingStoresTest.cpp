/*
 * Raises the host's billing events and checks which callbacks of a store they reach, and with what
 * data. Open adds a store to the scene and has its callbacks write lines of text into heard; Hear
 * raises one event, steps the game and takes those lines away. A store has to be opened before
 * Hear, or nobody writes anything down.
 */
#include "shop/BillingStores.h"

#include "base/plugin/NativePluginManager.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

// What the device's stores say, as the host hands it on.
class BillingStoresTest : public GameTest {
protected:
    BillingStoresTest() { NativePluginManager::Instance()->Init(); }

    template <class Store> Store& Open()
    {
        Store& store = SceneObject::Create("store").AddComponent<Store>();
        store.OnBuySuccess.Add([this](const IBillingStore::BuySuccessData& receipt) {
            heard.push_back("paid " + receipt.productID + " " + receipt.payLoad + " " + receipt.purchaseData);
        });
        store.OnCanceled.Add([this] { heard.push_back("canceled"); });
        store.OnFailure.Add([this](const std::string& message) { heard.push_back("failed " + message); });
        store.OnProductList.Add([this](const std::vector<std::string>& products) {
            heard.push_back("products " + testing::PrintToString(products));
        });
        store.OnItemAlreadyOwned.Add([this](const std::string& product) { heard.push_back("owned " + product); });
        return store;
    }
    std::vector<std::string> Hear(const std::string& type, DesktopHost::Members members = {})
    {
        members.insert(members.begin(), { "type", type });
        host.RaiseEvent("billing_in_app_billing_response", members);
        Step(0.1f);
        // The list is emptied with the reading, so the next call returns nothing of this event.
        return std::exchange(heard, {});
    }
    std::vector<std::string> heard;
};

TEST_F(BillingStoresTest, Google)
{
    Open<BillingGoogle>();
    EXPECT_THAT(Hear("inAppBillingBuySuccess",
                    { { "productId", "chips" }, { "payLoad", "7" }, { "signature", "s" }, { "purchaseData", "{}" } }),
        ElementsAre("paid chips 7 {}"));
    // Google's list is JSON, and the entry that has only a title is passed over.
    EXPECT_THAT(
        Hear("inAppBillingProductList", { { "products", R"([{"productId":"a"},{"title":"x"},{"productId":"b"}])" } }),
        ElementsAre("products { \"a\", \"b\" }"));
    EXPECT_THAT(Hear("inAppBillingItemAlreadyOwned", { { "productId", "chips" } }), ElementsAre("owned chips"));
    // A failure without errMsg reaches no callback, not even with an empty text.
    EXPECT_THAT(Hear("inAppBillingFailure"), IsEmpty()) << "without its message";
    EXPECT_THAT(Hear("inAppBillingDeferred", { { "productId", "chips" }, { "errMsg", "" } }), IsEmpty());
}

TEST_F(BillingStoresTest, Apple)
{
    Open<BillingApple>();
    // No payLoad was sent, so an empty one stands between the two blanks.
    EXPECT_THAT(Hear("inAppBillingBuySuccess", { { "productId", "chips" }, { "purchaseData", "{}" } }),
        ElementsAre("paid chips  {}"));
    // Apple's list is parted by bars, and empty pieces are dropped: "a||b|" has four pieces, of
    // which two are products.
    EXPECT_THAT(Hear("inAppBillingProductList", { { "products", "a||b|" } }), ElementsAre("products { \"a\", \"b\" }"));
    // This one message counts as the player's own cancelling and mustn't be shown as a failure;
    // other texts are handed on as they are.
    EXPECT_THAT(Hear("inAppBillingFailure", { { "errMsg", "SKErrorPaymentCancelled" } }), ElementsAre("canceled"));
    EXPECT_THAT(Hear("inAppBillingFailure", { { "errMsg", "no" } }), ElementsAre("failed no"));
}

TEST_F(BillingStoresTest, WithoutAStoreNothingIsMeant)
{
    Open<BillingFake>();
    EXPECT_THAT(Hear("inAppBillingCanceled"), IsEmpty());
}
