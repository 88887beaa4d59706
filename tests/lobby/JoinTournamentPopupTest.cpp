/*
 * Checks how a tournament fee is chosen and paid for. The fixture fills a database with five fees,
 * connects the client to a local server, logs in with 5000 chips and opens the pop-up, so each
 * test begins at the lowest fee. The tests then move the slider or tap buttons, and read the fee
 * from its label and the join requests from the server.
 */
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/GameDB.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/StandIn.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/PlainPopupData.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {
// Five levels, and a server that hears what is asked.
class JoinTournamentPopupTest : public PopupTest {
protected:
    JoinTournamentPopupTest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        levels.Create(setup.Folders.Data + "/levels.db");
        levels.NonQuery("create table holdem_ring_buyin(idx, sblind_money, min_buyin_money, max_buyin_money)");
        levels.NonQuery("create table holdem_tournament_buyin(idx, buyin_money, tax_rate)");
        // The levels differ in their fees alone. The second one, 5000, is just what the fixture's
        // player owns.
        levels.NonQuery("insert into holdem_tournament_buyin values(1, 1000, 10), (2, 5000, 10), (3, 10000, 10),"
                        "(4, 50000, 10), (5, 100000, 10)");
        GameScript::gameBuyinData = std::make_unique<GameBuyinScript>(&levels);
        GameClient::Instance()->Init();
        GameClient::Instance()->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        me->UpdateLoginData({ .PlayerUid = 17, .Bankroll = 5000 });
        Step(0.1f);
        popup = Open(JoinTournamentPopupData());
    }
    void Tap(const char* path)
    {
        finger.Tap(*popup->Object().FindPart(path));
        Step(0.1f);
    }
    std::string Fee() { return popup->Object().FindPart<Label>("amount/amount")->Text(); }

    Settings settings { setup.Folders.Data };
    kuvbase::GameDB levels;
    StandIn servers;
    MyUserData* const me = MyUserData::Instance();
    Ref<IPopup> popup;
};
} // namespace

TEST_F(JoinTournamentPopupTest, TheSliderStopsAtEachLevel)
{
    Slider& slider = *popup->Object().FindPart<Slider>("slider");
    EXPECT_EQ(Fee(), "$1000");
    // Five levels lie a quarter apart, at 0, 0.25, 0.5, 0.75 and 1, and the slider goes to the
    // nearest. 0.13 is closer to 0.25 and 0.12 closer to 0.
    const std::tuple<float, float, const char*> kCases[] = { { 0.13f, 0.25f, "$5K" }, { 0.12f, 0, "$1000" },
        { 0.9f, 1, "$100K" } };
    for (const auto& [moved, snapped, fee] : kCases) {
        slider.SetValue(moved);
        EXPECT_EQ(slider.Value(), snapped);
        EXPECT_EQ(Fee(), fee);
    }
    // At the last level next does nothing, so one prev is enough to get to the fourth, $50K.
    Tap("next");
    Tap("prev");
    EXPECT_EQ(Fee(), "$50K");
}

TEST_F(JoinTournamentPopupTest, ADoubleTapPaysOneFee)
{
    Tap("next");
    // One chip less than the fee of the second level, so play offers chips and sends no request.
    me->UpdateBankroll(4999);
    Tap("play");
    Step(1);
    EXPECT_THAT(servers.TakeReceived(), Not(Contains(HasSubstr("JoinGame"))));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("BuyChipsGuide is opened")));
    manager->CloseAllPopups(PopupType::MsgOk, true, false); // there are no packs
    Step(1);

    // Exactly the fee is enough, with nothing asked on top of it for the tax rate of 10.
    me->UpdateBankroll(5000);
    Tap("speed/fast");
    Tap("players/five");
    // Both taps go through finger, without the pause that Tap would put between them. The second
    // comes before the first has been dealt with, and still only one request may reach the server.
    finger.Tap(*popup->Object().FindPart("play"));
    finger.Tap(*popup->Object().FindPart("play"));
    Step(1);
    EXPECT_THAT(servers.TakeReceived(),
        ElementsAre("Request::JoinGame {Rule: 1, Players: 5, Speed: 20, BuyinIdx: 2, SeatNumber: -1}"));
}
