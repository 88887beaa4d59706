/*
 * Prepares a table, its stakes and a connected client, so that a derived test only has to seat the
 * player and open its pop-up. The constructor fills the settings and the stakes first, then
 * connects, logs in and joins. After that a test calls SitDown, Open and Tap in turn and reads the
 * result from the labels, from the recorded events or from what the server received.
 */
#pragma once
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "engine/view/Widget.h"
#include "protocol/ProfileMessages.h"
#include "standin/game/StandIn.h"
#include "table/model/HoldemGameManager.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

// For pop-ups that choose a stack. A ring table with blinds of 50 and 100 takes 2,000 to 20,000 chips, and a server
// hears what is sent.
class StackPopupTest : public PopupTest {
protected:
    static constexpr uint64_t kMe = 1001;

    StackPopupTest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        stakes.Create(setup.Folders.Data + "/stakes.db");
        stakes.NonQuery("create table holdem_ring_buyin(idx, sblind_money, min_buyin_money, max_buyin_money)");
        stakes.NonQuery("create table holdem_tournament_buyin(idx, buyin_money, tax_rate)");
        // The columns are index, small blind, minimum and maximum. The constructor joins index 3,
        // whose small blind of 50 goes with the big blind of 100 passed to Join.
        stakes.NonQuery("insert into holdem_ring_buyin values(3, 50, 2000, 20000), (4, 500, 10000, 100000)");
        GameScript::gameBuyinData = std::make_unique<GameBuyinScript>(&stakes);

        client->Init();
        client->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        me->UpdateLoginData({ .PlayerUid = kMe, .Bankroll = 12345 });
        tables->Init();
        Step(0.1f);
        // The counter is static and the table manager is a shared instance, so the number has to
        // move on with each fixture. The first test plays at table 31.
        ++number;
        Join(3, 100);
    }
    // The stake picks the buy-in limits, while the blinds arrive in a message of their own, as
    // half the big blind and the big blind. The two arguments have to agree.
    void Join(int stake, uint64_t bigBlind)
    {
        tables->Object().SetActive(false); // nobody builds a view
        tables->CreateTable({ number,
                                std::make_shared<TableCondition>(
                                    Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, stake) },
            true);
        tables->Object().SetActive(true);
        Notify::GameChangeTableBlindMoney blinds;
        blinds.TableBlindMoney = { bigBlind / 2, bigBlind };
        tables->GetTableCtrler(number)->ChangeTableBlindMoney(blinds);
    }
    void SitDown(uint64_t stack)
    {
        Notify::GameJoinPlayer join;
        join.JoinPlayer.PlayerUid = kMe;
        join.JoinPlayer.SeatNumber = 2;
        join.JoinPlayer.StackMoney = stack;
        tables->GetTableCtrler(number)->JoinPlayer(join);
    }

    void Open(PopupRecord record)
    {
        // Both references follow the latest pop-up, so a test that opens a second one must not go
        // on using a slider it kept from the first.
        popup = PopupTest::Open(std::move(record));
        slider = Part<Slider>("slider");
    }
    template <class T> Ref<T> Part(const char* path) { return popup->Object().Find<T>(path); }
    void Tap(const char* path)
    {
        finger.Tap(*popup->Object().FindPart(path));
        Step(0.5f);
    }
    // Without enough chips he is offered some, and nothing else happens.
    void PlayAndBeOfferedChips()
    {
        // Drops what was sent earlier, so that the check below sees nothing but the messages
        // caused by this tap.
        servers.TakeReceived();
        Tap("play");
        EXPECT_THAT(events, testing::Contains("open BuyChipsGuide"));
        EXPECT_THAT(servers.TakeReceived(), testing::ElementsAre("Request::CashProductInfoList {}"));
        manager->CloseAllPopupsWithAllTargets(PopupType::MsgOk, true, true); // there are no packs
        Step(0.5f);
    }
    std::string Amount() { return Part<Label>("amount/amount")->Text(); }
    // The filled part of the slider is gold when the chosen stack can be paid for.
    bool IsGold() { return Part<Widget>("slider/foreground")->GetColour() == Colour::Hex(0xFFC000); }

    static inline uint32_t number = 30; // each test has a table of its own
    Settings settings { setup.Folders.Data };
    kuvbase::GameDB stakes;
    StandIn servers;
    GameClient* const client = GameClient::Instance();
    MyUserData* const me = MyUserData::Instance();
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    Ref<IPopup> popup;
    Ref<Slider> slider;
};
