/*
 * Puts placements in front of a scripted ad network and checks how showing them ends. Show hands
 * the loader a callback, lets the given seconds pass and returns whatever state has been written
 * by then, so the length of the wait decides between Loading and Timeout.
 */
#include "engine/ads/ScriptedAdSdk.h"
#include "shop/TapjoyPlacementLoader.h"
#include "tests/GameTest.h"

// Adverts from the scripted network.
struct AdvertsTest : GameTest {
    // The body runs after the member ads is built, so Init comes when the scripted network is in
    // place.
    AdvertsTest() { TapjoyManager::Instance()->Init(); }

    // Within so many seconds; Loading when it hasn't ended yet.
    TapjoyManager::LoadingState Show(const char* placement, float seconds)
    {
        // Shared with the callback, which may still run after Show has returned, as for "gone"
        // after 19 seconds.
        const auto state = std::make_shared<TapjoyManager::LoadingState>(TapjoyManager::LoadingState::Loading);
        TapjoyPlacementLoader::Instance()->Show(placement, [state](auto result) { *state = result; });
        Step(seconds);
        return *state;
    }
    ScriptedAdSdk ads { setup };
};

TEST_F(AdvertsTest, EndInOneOfFiveWays)
{
    using State = TapjoyManager::LoadingState;
    ads.Answers = { { "empty", AdAnswer::NoContent }, { "broken", AdAnswer::Failure }, { "gone", AdAnswer::Unknown } };
    EXPECT_EQ(Show("video", 1), State::Succeeded);
    EXPECT_EQ(Show("empty", 1), State::NoOffersAvailable);
    EXPECT_EQ(Show("empty", 1), State::NoOffersAvailable) << "it is asked for again";
    EXPECT_EQ(Show("broken", 1), State::Failed);
    EXPECT_EQ(Show("gone", 19), State::Loading);
    EXPECT_EQ(Show("gone", 21), State::Timeout);
}

TEST_F(AdvertsTest, TheNetworkKnowsThePlayerHoweverOftenItConnects)
{
    ads.FailingConnections = 3;
    TapjoyManager::Instance()->SetUserID("17");
    TapjoyManager::Instance()->SetFriendCount(4);
    // Emptied so that the id found below must have come with a later connection.
    ads.UserId.clear();
    Step(10);
    EXPECT_EQ(ads.UserId, "a17");
    EXPECT_EQ(ads.FriendCount, 4);

    ads.FailingConnections = 100;
    ads.Connect();
    EXPECT_EQ(Show("video", 21), TapjoyManager::LoadingState::Failed);
}
