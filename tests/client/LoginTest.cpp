#include "tests/client/LoginTest.h"

#include "base/plugin/NativePluginManager.h"
#include "client/GameEchoManager.h"
#include "client/player/MyUserData.h"
#include "client/report/StatisticManager.h"
#include "data/Option.h"
#include "data/user/DeviceData.h"
#include "engine/time/WallClock.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/TableListMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "ui/popup/PopupType.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Compared word for word with the open question, so a change of the client's text has to be made
// here too.
static constexpr char kFailed[] = "We couldn't sign you in. Tap OK to try again.";
static constexpr char kUpdate[] = "You need the new version to continue.\nGet it now?";

TEST_F(LoginTest, GuestIsMadeOnceAndLogsInWithHisKeyFromThenOn)
{
    LogIn();
    ASSERT_TRUE(IsLoggedIn());
    EXPECT_EQ(logins, 1);
    const uint64_t player = MyUserData::Instance()->playerUid();
    const std::string key = SavedKey("Guest");
    EXPECT_NE(player, 0u);
    EXPECT_FALSE(key.empty());
    EXPECT_EQ(Option::GetValue("last_login_type"), "Guest");
    EXPECT_THAT(Received("Request::CreateAccount"), testing::SizeIs(1));

    LogIn();
    ASSERT_TRUE(IsLoggedIn());
    EXPECT_EQ(logins, 2);
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
    EXPECT_EQ(SavedKey("Guest"), key);
    // The first login's CreateAccount has been taken off the list above, so one found here would
    // come from the second login.
    EXPECT_THAT(servers.TakeReceived(),
        AllOf(Contains(HasSubstr("Request::LoginAccount")), Not(Contains(HasSubstr("Request::CreateAccount")))));
    EXPECT_EQ(Question(), "");
    EXPECT_FALSE(ui->reloginObj()->IsActive());
}

// Each login throws the other device out, which comes back by itself as this one does.
TEST_F(LoginTest, OfTwoDevicesWithOneAccountTheLastOneUsedPlaysOn)
{
    // The second after the cut leaves the client time to log in again by itself.
    const auto throwOut = [this] {
        servers.ForEachPlayer([](Player& player) { player.Disconnect(); });
        Step(1);
    };
    LogIn();
    throwOut();
    EXPECT_TRUE(login->IsLoggedIn());
    // Eleven quiet seconds let the next loss pass for a bad connection. The one after it follows a
    // login that the client began by itself a second earlier, and then it asks instead of throwing
    // the other device out again.
    Step(11);
    throwOut();
    EXPECT_TRUE(login->IsLoggedIn()) << "the connection is bad at times";
    throwOut();
    EXPECT_EQ(Question(), kFailed);
    Step(60);
    // The first login and two automatic ones; a minute with the question open adds none.
    EXPECT_EQ(logins, 3);
    TapOk();
    EXPECT_TRUE(login->IsLoggedIn());
    // Just as soon after a login as the loss that led to the question, but this login came from
    // the player's tap, so the client may try once more.
    throwOut();
    EXPECT_TRUE(login->IsLoggedIn()) << "he had asked for the last one";
}

// Whatever goes wrong, the player reads the right words, and his tap leads on.
TEST_F(LoginTest, EachFailureIsToldAndCanBeRetried)
{
    // Mend is only for faults that last. Scripted ones are used up by the login that meets them,
    // so they need none.
    struct Case {
        const char* Name;
        std::function<void()> Prepare;
        float Seconds; // until the question
        std::string Question;
        std::function<void()> Mend = [] {};
    };
    // One fault in a handshake isn't enough for a question, so three are scripted. The tap
    // afterwards logs in without any mending, which shows that all three were used up by then.
    const auto repeat = [](AnswerScript& script, void (AnswerScript::*call)()) {
        for (int i = 0; i < 3; ++i)
            (script.*call)();
    };
    // A cut or a refusal after the handshake is told within half a second. Silence takes until a
    // time limit: the question is there after 10.5 seconds for the login server and 15.5 for the
    // game server. Handshakes that fail again and again take 17.5.
    const std::vector<Case> cases {
        { "servers away", [&] { servers.GoAway(); }, 17.5f, kFailed, [&] { servers.ComeBack(); } },
        { "login server silent", [&] { repeat(servers.LoginHandshake(), &AnswerScript::Silence); }, 17.5f, kFailed },
        { "login server hangs up", [&] { repeat(servers.LoginHandshake(), &AnswerScript::Cut); }, 17.5f, kFailed },
        { "no game server named", [&] { servers.Login().Silence(); }, 10.5f, kFailed },
        { "cut instead of its name", [&] { servers.Login().Cut(); }, 0.5f, kFailed },
        { "all servers full", [&] { servers.Login().Refuse(ResultCode::InvalidUserPool); }, 0.5f, kFailed },
        { "game server silent", [&] { repeat(servers.GameHandshake(), &AnswerScript::Silence); }, 17.5f, kFailed },
        { "game server hangs up", [&] { repeat(servers.GameHandshake(), &AnswerScript::Cut); }, 17.5f, kFailed },
        { "no account", [&] { servers.Game().Silence(); }, 15.5f, kFailed },
        { "cut instead of the account", [&] { servers.Game().Cut(); }, 0.5f, kFailed },
        { "account refused", [&] { servers.Game().Refuse(ResultCode::QueryFail); }, 0.5f, kFailed },
        { "servers closed", [&] { servers.Web().Answer("/status", { .Body = "Back at noon." }); }, 0.5f,
            "Back at noon.", [&] { servers.Web().Answer("/status", { .Body = " OK\n" }); } },
    };
    // Makes the account that each failure below has to leave as it is.
    LogIn();
    const uint64_t player = MyUserData::Instance()->playerUid();
    for (const Case& one : cases) {
        SCOPED_TRACE(one.Name);
        one.Prepare();
        GameClient::Instance()->Login();
        Step(one.Seconds);
        EXPECT_EQ(Question(), one.Question);
        EXPECT_FALSE(ui->reloginObj()->IsActive());
        Step(60); // nothing starts without him
        ASSERT_EQ(Question(), one.Question);
        // Must come before the tap, which starts the next login. The status page's " OK\n" counts
        // as open in spite of the blanks around it.
        one.Mend();
        // Empties the log, so that the count below covers only what the tap started.
        log.Take();
        TapOk();
        EXPECT_TRUE(IsLoggedIn());
        EXPECT_EQ(MyUserData::Instance()->playerUid(), player) << "no failure costs an account";
        EXPECT_EQ(Question(), "");
        Step(1);
        // One tap, one login: a second start within the next second would show here.
        EXPECT_THAT(log.Take(), testing::Contains(HasSubstr("Start Login Transaction")).Times(1));
    }
}

TEST_F(LoginTest, AnAnswerThatComesLateEndsTheLoginAllTheSame)
{
    servers.Game().Delay(20);
    LogIn();
    // The question is out after 16 seconds while the answer is due at 20. When it comes, it still
    // completes the login and takes the question away, without a second login.
    Step(16);
    EXPECT_EQ(Question(), kFailed);
    Step(5);
    EXPECT_TRUE(login->IsLoggedIn());
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(Question(), "");
}

TEST_F(LoginTest, QuestionIsInSightOfEveryTableAndGoesWhenALoginBeginsByItself)
{
    // Makes a table the current target for pop-ups, so the count has to be taken over all targets
    // at the end.
    ui->findCurrentTableTarget = [this] { return table; };
    servers.Login().Refuse(ResultCode::Fail);
    LogIn();
    EXPECT_EQ(manager->GetOpenedCount(PopupType::MsgOk, true), 1);
    // Longer than the pause a login survives, so the client starts one on its return. The refusal
    // was scripted once and is used up, and the question must go without a tap.
    Pause(31);
    Step(1);
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(manager->GetOpenedCountAllTargets(PopupType::None, true), 0);
}

TEST_F(LoginTest, StatusPageThatCannotBeReadHoldsNobodyUp)
{
    servers.Page("/status").Silence();
    GameClient::Instance()->Login();
    // The login waits for the page for about ten seconds: at 9.5 it hasn't begun, at 10.5 it is
    // through.
    Step(9.5f);
    EXPECT_EQ(login->state(), GameLogin::State::None);
    Step(1);
    EXPECT_TRUE(IsLoggedIn());
    servers.Page("/status").Refuse(ResultCode::Fail);
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
    // A page of blanks isn't "OK", but it has no words for the player either, so no message may
    // open.
    servers.Web().Answer("/status", { .Body = "\n" });
    LogIn();
    EXPECT_FALSE(manager->IsOpenedPopup(PopupType::MsgOk, true)) << "it says nothing";
}

TEST_F(LoginTest, OldVersionIsSentToTheStore)
{
    servers.Login().Refuse(ResultCode::InvalidVersion);
    LogIn();
    EXPECT_EQ(Question(), kUpdate);
    // Here the tap opens the store page and starts no login, so he is still out after a minute.
    TapOk();
    EXPECT_THAT(desktop.OpenedPages(), ElementsAre("https://example.com/app"));
    Step(60);
    EXPECT_FALSE(IsLoggedIn());
    // The return from a long pause starts the login by itself, and the single refusal is used up.
    Pause(31); // he comes back with a new one
    Step(1);
    EXPECT_TRUE(IsLoggedIn());
}

TEST_F(LoginTest, RefusedKeyMakesANewGuest)
{
    // A key that the servers never gave out. The client has to drop it and create a guest within
    // the same login.
    UserData::lastLogin->SetLastLogin("Guest", "17", "nobody's key");
    Option::SetValue("last_login_type", "Guest");
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
    const std::string key = SavedKey("Guest");
    EXPECT_NE(key, "nobody's key");

    // A refusal by the game server has the same effect as an unknown key: a new guest with a new
    // key.
    servers.Game().Refuse(ResultCode::ExpiredTime);
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_NE(SavedKey("Guest"), key);
    // Attempts that were refused on the way don't count, so two calls make two logins.
    EXPECT_EQ(logins, 2);
}

TEST_F(LoginTest, KeyThatStaysInTheFileKeepsNobodyOut)
{
    UserData::lastLogin->SetLastLogin("Guest", "17", "nobody's key");
    // The trigger makes SQLite abort every delete from this table, so the refused key can't be
    // removed. A client that simply read it again would be refused again.
    UserData::gameDB().NonQuery(
        "create trigger stay before delete on last_user_login begin select raise(abort, 'full'); end");
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
}

TEST_F(LoginTest, RefusedKeysDoNotGoOnForEver)
{
    for (int i = 0; i < 3; ++i)
        servers.Login().Refuse(ResultCode::InvalidAccessKey);
    LogIn();
    Step(5);
    EXPECT_EQ(Question(), kFailed);
    // Three refusals end the login with a question, and no fourth request goes out.
    EXPECT_THAT(Received("Request::ServerInfo"), testing::SizeIs(3));
}

TEST_F(LoginTest, PlaysOnWithoutADataFolder)
{
    // Without user data no key can be read from it or saved to it; the login has to work
    // regardless.
    UserData::Release();
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
}

TEST_F(LoginTest, PausesNetworksAndLostServersStartALogin)
{
    const auto hasStarted = [&] {
        Step(0.5f);
        // exchange sets the counter back even when the result is false, so each check sees only
        // the logins since the one before.
        return std::exchange(logins, 0) == 1 && IsLoggedIn();
    };
    const auto changeTo = [&](const char* network) {
        ApplicationManager::Instance()->OnNativePluginEvent(
            NativePluginEventType::DeviceChangeConnState, { { "type", network } });
    };
    LogIn();
    ASSERT_TRUE(hasStarted());
    // 29 seconds away keep the session and 31 don't, so the limit lies between them.
    Pause(29);
    EXPECT_FALSE(hasStarted());
    Pause(31);
    EXPECT_TRUE(hasStarted());
    // A login starts when a usable network differs from the one before. The same "wifi" again
    // starts none, nor do "none" and "?", but "mobile" after them does, although it was the last
    // usable one.
    for (const auto& [network, starts] : std::vector<std::pair<const char*, bool>> { { "wifi", true },
             { "wifi", false }, { "mobile", true }, { "none", false }, { "?", false }, { "mobile", true } }) {
        changeTo(network);
        EXPECT_EQ(hasStarted(), starts) << network;
    }
    servers.ForEachPlayer([](Player& player) { player.Disconnect(); });
    EXPECT_TRUE(hasStarted());

    // One that is under way goes on.
    servers.Game().Delay(3);
    GameClient::Instance()->Login();
    Step(1);
    // Arrives one second into a login that takes three. A restart would show as a second login or
    // as one not finished by 3.2 seconds.
    changeTo("wifi");
    Step(2.2f);
    EXPECT_TRUE(hasStarted());
    Step(5);
    EXPECT_EQ(logins, 0);
}

TEST_F(LoginTest, EmptyProfileIsAFailedLoginAndTheOldOneStays)
{
    LogIn();
    const uint64_t player = MyUserData::Instance()->playerUid();
    bool isFirst = true;
    servers.On<Request::LoginAccount>([&](Player& client, const Request::LoginAccount&) {
        // exchange returns true for the first request only, so the empty profile goes out once.
        if (!std::exchange(isFirst, false))
            return;
        client.Send(Response::LoginHoldemGame {});
        client.Send(Notify::HoldemPlayTableList {});
    });
    LogIn();
    EXPECT_EQ(Question(), kFailed);
    // The empty answer must not overwrite the profile that is already loaded.
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
}

TEST_F(LoginTest, TablesOfTheListKeepTheScene)
{
    std::vector<std::vector<uint32_t>> lists;
    // Added before the login so that the login's own list, an empty one, is heard as well.
    login->onTableList.Add([&](const std::vector<uint32_t>& numbers) { lists.push_back(numbers); });
    LogIn();
    // Also takes the login's lines away, so the last check sees only what the later list caused.
    EXPECT_THAT(log.Take(), Contains(HasSubstr("desireScene: MainMenu")));
    servers.ForEachPlayer([](Player& player) {
        Notify::HoldemPlayTableList list;
        list.TableNumberList.Add(7);
        list.TableNumberList.Add(9);
        player.Send(list);
    });
    Step(0.1f);
    // The second list comes outside a login: listeners hear of tables 7 and 9, but no change of
    // scene may follow.
    EXPECT_THAT(lists, ElementsAre(IsEmpty(), ElementsAre(7u, 9u)));
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("desireScene"))));
}

// --- accounts

TEST_F(LoginTest, GuestIsLinkedAndComesBackAsThatAccount)
{
    LogIn();
    const uint64_t player = MyUserData::Instance()->playerUid();
    login->LinkAccount(LoginUserType::Facebook);
    Step(0.5f);
    EXPECT_EQ(MyUserData::Instance()->loginUserType(), LoginUserType::Facebook);
    // The link moves the account: the guest key goes and a Facebook key takes its place, so the
    // next login finds the same player under it.
    EXPECT_EQ(SavedKey("Guest"), "");
    EXPECT_NE(SavedKey("Facebook"), "");
    LogIn();
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);

    // Logged out there, he is a guest again, and a new one.
    FacebookManager::Instance()->Logout();
    LogIn();
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_EQ(MyUserData::Instance()->loginUserType(), LoginUserType::Guest);
    // With the session gone the Facebook key is dropped too, and the old player can't be reached
    // as a guest.
    EXPECT_NE(MyUserData::Instance()->playerUid(), player);
    EXPECT_EQ(SavedKey("Facebook"), "");

    // That account has its player, who takes over.
    login->LinkAccount(LoginUserType::Facebook);
    Step(1);
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
    // Unlike the first link, this one changes to another player. The guest of the meantime was not
    // linked, so his key stays.
    EXPECT_NE(SavedKey("Guest"), "");
}

TEST_F(LoginTest, LinkThatTakesTooLongIsToldAndUndone)
{
    LogIn();
    // The answer falls between the client's giving up and the end of the 62 seconds stepped. It is
    // a success that comes too late, so the session has to be ended again and no link may be sent.
    social.AnswerSeconds = 61;
    login->LinkAccount(LoginUserType::Facebook);
    Step(62);
    EXPECT_EQ(Question(), "Signing in took too long. Please try again.");
    EXPECT_FALSE(FacebookManager::Instance()->IsLogin());
    EXPECT_THAT(Received("Request::LinkFacebook"), IsEmpty());
}

// The network's own app lies in front for longer than a login lasts, so that the client logs in again on the return.
TEST_F(LoginTest, ALinkIsNotLostToALoginMeanwhile)
{
    struct Case {
        const char* Name;
        std::function<void()> Prepare;
        float Seconds; // until the network answers
        // Above the 30 seconds or so after which a return starts a login of its own.
        float Away = 31;
    };
    const auto none = [] {};
    // Stretches the login after the return: the login server thinks from about second 31 to 32 and
    // the game server from 32 to 33. Answers at 31.5 and 32.5 fall into the middle of each.
    const auto slowly = [&] {
        servers.Login().Delay(1);
        servers.Game().Delay(1);
    };
    int network = 0;
    for (const auto& [name, prepare, seconds, away] :
        std::vector<Case> { { "at once", none, 0 }, { "away", none, 20 }, { "on the return", none, 31 },
            { "while the login server thinks", slowly, 31.5f }, { "while the game server thinks", slowly, 32.5f },
            { "after the login", none, 36 }, { "the answer gets lost", [&] { servers.Game().Cut(); }, 0, 1 } }) {
        SCOPED_TRACE(name);
        // Ends the link of the case before, so that each case begins with a guest.
        login->SignOut();
        LogIn();
        const uint64_t guest = MyUserData::Instance()->playerUid();
        // A new id for each case, as an account that already had a player would bring that one
        // back instead of linking the guest.
        const std::string id = std::to_string(++network);
        social.Script("login", { .AccessToken = SocialResult::Token { "test token", id, UtcDateTime(2030, 1, 1) } });
        social.AnswerSeconds = seconds;
        login->LinkAccount(LoginUserType::Facebook);
        login->LinkAccount(LoginUserType::Facebook); // a double tap
        prepare();
        Pause(away);
        // Enough for the latest answer: 31 seconds away and 10 here are 41, and the network
        // answers after 36 at most.
        Step(10);
        // The second round follows another login, so the link has to hold with the saved key too
        // and not just in memory.
        for (int i = 0; i < 2; ++i) {
            EXPECT_EQ(MyUserData::Instance()->loginUserType(), LoginUserType::Facebook);
            EXPECT_EQ(MyUserData::Instance()->playerUid(), guest);
            EXPECT_EQ(SavedKey("Guest"), "");
            EXPECT_EQ(Question(), "");
            LogIn();
        }
    }
}

TEST_F(LoginTest, ALinkOfWhichOnlyTheServerKnowsKeepsTheAccount)
{
    LogIn();
    const uint64_t player = MyUserData::Instance()->playerUid();
    // Changes the account on the server alone, as if the answer to a link had been lost. The
    // client still holds its guest key, and that key must lead to the same player.
    servers.ForEachPlayer([](Player& one) { one.Account.Kind = LoginUserType::Facebook; });
    for (int i = 0; i < 2; ++i) {
        LogIn();
        EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
    }
}

TEST_F(LoginTest, SigningInThatFailsIsTold)
{
    const std::string sorry = "Something went wrong. Please try again later.";
    struct Case {
        const char* Name;
        // Each fault is scripted after the guest's login, so it is met by the link and not by that
        // login.
        std::function<void()> Prepare;
        std::string Question;
    };
    for (const auto& [name, prepare, question] : std::vector<Case> {
             { "by the network", [&] { social.Script("login", { .Error = "" }); }, sorry },
             { "by the server", [&] { servers.Game().Refuse(ResultCode::FacebookFail); }, sorry },
             { "without an answer", [&] { servers.Game().Silence(); }, sorry },
             { "by the player", [&] { social.Script("login", { .IsCancelled = true }); }, "" },
         }) {
        SCOPED_TRACE(name);
        LogIn();
        prepare();
        login->LinkAccount(LoginUserType::Facebook);
        // Long enough for a game server that doesn't answer to be given up.
        Step(11);
        // An error with an empty text gets the general words, while a player who cancelled himself
        // is told nothing.
        EXPECT_EQ(Question(), question);
        EXPECT_EQ(MyUserData::Instance()->loginUserType(), LoginUserType::Guest);
    }
}

TEST_F(LoginTest, WhoseAccountIsGivenUpReadsHowToGetItBack)
{
    const std::string told = "You've been signed out. Sign in with Facebook to get your account back.";
    struct Case {
        const char* Name;
        // Ends the link in one of three ways. The next login then makes another guest, and only a
        // player who didn't sign out himself is told how to return.
        std::function<void()> End;
        std::string Question;
    };
    for (const auto& [name, end, question] : std::vector<Case> {
             { "session over", [&] { social.LogOut(); }, told },
             { "refused", [&] { servers.Game().Refuse(ResultCode::FacebookFail); }, told },
             { "his own wish", [&] { login->SignOut(); }, "" },
         }) {
        SCOPED_TRACE(name);
        LogIn();
        login->LinkAccount(LoginUserType::Facebook);
        Step(1);
        // Read before the link ends, for the comparison after the next login.
        const uint64_t player = MyUserData::Instance()->playerUid();
        end();
        LogIn();
        EXPECT_NE(MyUserData::Instance()->playerUid(), player);
        EXPECT_EQ(Question(), question);
        LogIn();
        EXPECT_EQ(Question(), "") << "once";
    }
}

// --- what the host brings

TEST_F(LoginTest, DeepLinksWaitForTheLogin)
{
    const auto open = [this](const char* scheme, const char* query) {
        host.RaiseEvent("main_deeplink_response",
            { { "scheme", scheme }, { "host", "open" }, { "query", query }, { "fragment", "" }, { "source", "" } });
        Step(0.1f);
    };
    host.Script.Network = "none"; // or its first report would start a login
    NativePluginManager::Instance()->Init();
    // The name is matched in either case, and each value that fits is sent in its order. The empty
    // value and "a=b" are left out, so two of the four remain.
    open("pelnargames-poker", "x=1&DATA= first &data=a=b&data=&data=second");
    // Differs from the right scheme by a capital letter only, and is ignored.
    open("Pelnargames-poker", "data=other");
    EXPECT_THAT(Received("Request::DeepLink"), IsEmpty());
    LogIn();
    EXPECT_THAT(Received("Request::DeepLink"), ElementsAre(HasSubstr("first"), HasSubstr("second")));
    // Once logged in, a link goes out at once, and the earlier ones aren't sent again.
    open("pelnargames-poker", "data=third");
    EXPECT_THAT(Received("Request::DeepLink"), ElementsAre(HasSubstr("third")));
}

TEST_F(LoginTest, PushTokenIsKeptAndSentAfterEachLogin)
{
    host.Script.PushToken = "push-token";
    NativePluginManager::Instance()->Init();
    for (int i = 0; i < 2; ++i) {
        LogIn();
        // Received takes the messages it returns, so this is one registration for each login and
        // not one in all.
        EXPECT_THAT(Received("Request::RegisterPush"), testing::SizeIs(1));
    }
    EXPECT_EQ(UserData::device->GetValue("PushDeviceToken"), "push-token");
    // The token may be stored and sent but must not be written to the log.
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("push-token"))));
}

TEST_F(LoginTest, EchoesAreAnsweredAtMostEveryTwoSeconds)
{
    // Does nothing but accept the client's echoes, which are then counted in the list of received
    // messages.
    servers.On<Response::Echo>([](Player&, const Response::Echo&) {});
    GameEchoManager* const echoes = GameEchoManager::Instance();
    LogIn();
    Step(2);
    servers.TakeReceived();
    Step(11);
    // 2 + 11 seconds without an echo from the server.
    EXPECT_EQ(echoes->elapsedSecFromLastEcho(), 13);
    for (int i = 0; i < 5; ++i)
        echoes->ReceiveEcho();
    Step(4);
    // Five echoes at the same moment get a single answer.
    EXPECT_THAT(Received("Response::Echo"), testing::SizeIs(1));
    EXPECT_LE(echoes->elapsedSecFromLastEcho(), 4);
    Pause(20);
    // A pause of 20 seconds is too short for a login, yet the count starts anew, so the time away
    // isn't taken for a silent server.
    EXPECT_EQ(echoes->elapsedSecFromLastEcho(), 0);
}

TEST_F(LoginTest, DeviceIsReportedOnceADay)
{
    servers.On<Request::DeviceInfo>([](Player&, const Request::DeviceInfo&) {});
    LogIn();
    // Asks twice in a row, so that a result of 1 also shows that the second call sent nothing.
    const auto countReports = [this] {
        StatisticManager::Instance()->SendBaseInfo();
        StatisticManager::Instance()->SendBaseInfo();
        Step(0.1f);
        return Received("Request::DeviceInfo").size();
    };
    WallClock::Set(UtcDateTime(2024, 3, 5, 14));
    EXPECT_EQ(countReports(), 1u);
    EXPECT_EQ(countReports(), 0u);
    // Only eleven hours later, but another day, so it is reported again.
    WallClock::Set(UtcDateTime(2024, 3, 6, 1));
    EXPECT_EQ(countReports(), 1u);
    // A stored date that can't be read counts as no report at all, and the next report replaces it
    // with the current day.
    Option::SetValue("last_base_info_date", "2024-13-01");
    EXPECT_EQ(countReports(), 1u);
    EXPECT_EQ(Option::GetValue("last_base_info_date"), "2024-03-06");
}
