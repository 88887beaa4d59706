#include "base/scene/ApplicationManager.h"
#include "engine/core/Bundle.h"
#include "engine/sql/Database.h"
#include "protocol/MessageCodec.h"
#include "protocol/Messages.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/view/PlayerFrameUI.h"
#include "tests/app/PlayTest.h"
#include "tools/publish/Publish.h"
#include "ui/popup/PopupType.h"

namespace fs = std::filesystem;

// An installed client whose servers, game data and content know one thing more, or one thing less, than it does.
namespace {
using Changes = std::vector<std::pair<std::string, std::string>>; // from, to: wherever it stands in an object file

class NewerTest : public PlayTest {
protected:
    // In place of the content that this client would have got, with the next version's number.
    void Publish(const std::vector<std::string>& statements, const Changes& changes)
    {
        const std::string web = folder + "/web", script = folder + "/script.db";
        const fs::path packed = folder + "/packed";
        const auto published = Bundle::Open(web + "/1_0/Android/base.script.bytes");
        Files::WriteText(script, published->Read(published->Entries().front()));
        for (const std::string& statement : statements)
            Database(script).Execute(statement);
        fs::copy("build/content", packed, fs::copy_options::recursive);
        for (const auto& file : fs::recursive_directory_iterator(packed)) {
            if (file.path().extension() == ".bundle")
                Make(changes, file.path());
        }
        PublishContent({ .Packed = packed,
            .Folder = web,
            .Version = "1.10",
            .Key = ApplicationManager::globalKey(),
            .Script = std::string(AsText(Files::ReadAll(script))) });
        Files::DeleteTree(web + "/1_0");
        fs::rename(web + "/1_10", web + "/1_0");
    }

    // Up to his turn, in which he sees his cards and folds.
    void PlayAHand()
    {
        ASSERT_TRUE(client.WaitForMenu());
        for (const char* const button : { "top/profile", "top/chip", "top/leaderboard", "top/friend", "top/setting",
                 "tiles/tables", "tiles/sitngo", "tiles/free", "tiles/mini" }) {
            client.Tap(button);
            EXPECT_TRUE(client.IsOpen(PopupType::None)) << button;
            EXPECT_FALSE(client.IsOpen(PopupType::BugReport)) << button;
            client.PressBack();
            EXPECT_TRUE(client.CanTouch("top/setting")) << button;
        }
        client.Tap("bottom/play");
        ASSERT_TRUE(client.WaitFor([] { return Me() && Table()->TryGetCurrentBettingData().player == Me(); }));
        client.Step(2);
        EXPECT_TRUE(SeesCards());
        Fold();
        EXPECT_EQ(Me()->info().playState, PlayerPlayState::Fold);
        EXPECT_FALSE(client.IsOpen(PopupType::BugReport));
    }
    static TablePtr Table()
    {
        const HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetCurrentTableCtrler();
        return table ? table->GetTableData() : nullptr;
    }
    static PlayerPtr Me() { return Table() ? Table()->myPlayer() : nullptr; }
    static const SceneObject& View()
    {
        return HoldemGameManager::Instance()->GetCurrentTableCtrler()->tableUI()->Object();
    }
    static bool SeesCards()
    {
        return View().GetComponentBelow<MyPlayerFrameUI>()->FindPart("card/p1")->IsActiveInScene();
    }
    void Fold() { client.Tap(*View().GetComponentBelow<ITableActionControl>()->Object().FindPart("active/fold")); }

    Client client { folder, 1280, 720, true };

private:
    static void Make(const Changes& changes, const std::string& path)
    {
        const auto bundle = Bundle::Open(path);
        std::vector<Bundle::File> files;
        for (const Bundle::Entry& entry : bundle->Entries()) {
            std::string bytes(bundle->Read(entry).View());
            for (const auto& [from, to] : entry.Ending.ends_with("xml") ? changes : Changes()) {
                for (size_t place = 0; (place = bytes.find(from, place)) != bytes.npos; place += to.size())
                    bytes.replace(place, from.size(), to);
            }
            files.push_back({ entry.Path, entry.Ending, std::move(bytes) });
        }
        Files::ReplaceFile(path, AsBytes(Bundle::Write(bundle->Name(), std::move(files))));
    }
};
} // namespace

TEST_F(NewerTest, WithMoreHePlaysOn)
{
    Publish({ "create table holdem_league (idx int, name text)", "alter table holdem_item_list add column weight int",
                "insert into game_supportlanguage (code) values ('fr')",
                "insert into sys_language (code, local_name) values ('fr', 'Français')",
                "insert into slot_machine_bet_money_info (type, bet_money) values (7, 5)" },
        { { "<Button/>", "<Sparkle of=\"gold\"><ray/></Sparkle><Button/>" }, { "<Sprite ", "<Sprite sheen=\"2\" " },
            { "<Label ", "<Label echo=\"2\" " }, { "colour=\"muted\"", "colour=\"dusk\"" },
            { "<set field=\"Button.onClick\"",
                "<set field=\"Button.onSwipe\" to=\"up\"/><set field=\"Button.onClick\"" } });
    PlayAHand();
}

// Of all tables but a few the rows are gone.
TEST_F(NewerTest, WithLessHePlaysOn)
{
    std::vector<std::string> statements { "delete from game_globaldatatable where code='HOLDEM_TABLE_READY_POS'" };
    for (const auto& file : fs::directory_iterator("content/tables")) {
        const std::string table = file.path().stem();
        if (table != "game_globaldatatable" && table != "game_gametable" && table != "game_gameplayer")
            statements.push_back("delete from " + table);
    }
    Publish(statements, { { "<TableGlow/>", "" }, { "<TweenTrigger on=\"press\"/>", "" } });
    ASSERT_NO_FATAL_FAILURE(PlayAHand());
    EXPECT_FALSE(View().GetComponentBelow<ITableActionControl>()->Object().Parent()->FindPart("slot")->IsActive());
}

TEST_F(NewerTest, WithoutAPartOfTheSlotMachineHePlaysOn)
{
    Publish({}, { { "name=\"TodayWinScore\"", "name=\"today\"" } });
    PlayAHand();
}

namespace {
class WithoutAPartTest : public NewerTest, public testing::WithParamInterface<std::string> { };
} // namespace

TEST_P(WithoutAPartTest, ATableThatCannotBeMadeGoes)
{
    Publish({}, { { "name=\"" + GetParam() + "\"", "name=\"other\"" } });
    ASSERT_TRUE(client.WaitForMenu());
    client.Tap("bottom/play");
    EXPECT_TRUE(client.WaitFor([] { return Client::FindText("We couldn't open the table. Please try again."); }));
    client.Step(2);
    EXPECT_FALSE(Table());
    EXPECT_FALSE(client.IsOpen(PopupType::BugReport));
    EXPECT_EQ(App::Get().FindObject("/holdemgame/game/holdemTable")->Children().size(), 0u);
}

// Of the table, and of a player's seat.
INSTANTIATE_TEST_SUITE_P(Part, WithoutAPartTest, testing::Values("dealerbtn", "levelupEffect"));

namespace Notify {
namespace {
struct LongerChat : ChatMessage {
    static void Fields(auto& self, auto&& field)
    {
        ChatMessage::Fields(self, field);
        field(40, "Mood", self.Mood);
    }
    Struct::Text Mood = "good";
};
struct OtherChat {
    static constexpr Binding Wire = ChatMessage::Wire;
    static void Fields(auto& self, auto&& field) { field(1, "Type", self.Type); }
    Struct::Text Type = "table";
};
struct League {
    static constexpr Binding Wire { Category::NOTIFY, Command(2999) };
    static void Fields(auto&, auto&&) { }
};
} // namespace
} // namespace Notify

TEST_F(NewerTest, WhatAServerSaysOtherwiseIsDropped)
{
    ASSERT_NO_FATAL_FAILURE(PlayAHand());
    Notify::LongerChat chat;
    chat.AccountName = "Ada";
    chat.Param = std::to_string(Table()->tableNumber());
    chat.Message = "Hello";
    chat.UniqueID = Me()->info().playerUid;
    client.Servers.ForEachPlayer([&](Player& player) {
        player.Send(Notify::OtherChat());
        player.Send(Notify::League());
        player.Send(chat);
    });
    client.Step(1);
    EXPECT_TRUE(Client::FindText("Hello"));
    EXPECT_FALSE(client.IsOpen(PopupType::BugReport));
}

// With success, where a message has a result: else it would only be refused.
template <class T> static void CollectEmpty(std::map<std::string, std::function<void(Player&)>>& all)
{
    if constexpr (requires { T::Wire; }) {
        T message;
        if constexpr (requires { message.Result; })
            message.Result = int16_t(ResultCode::Success);
        if (T::Wire.Kind != Category::REQUEST)
            all.emplace(TypeName<T>(), [message](Player& player) { player.Send(message); });
    }
}

TEST_F(NewerTest, EveryMessageMayLackWhatItHad)
{
    std::map<std::string, std::function<void(Player&)>> all;
    const auto collect = [&]<class... T>(MessageList<T...>) { (CollectEmpty<T>(all), ...); };
    std::apply([&](auto... families) { (collect(families), ...); }, MessageFamilies());
    ASSERT_GT(all.size(), 100u);
    ASSERT_NO_FATAL_FAILURE(PlayAHand());
    for (const auto& [name, send] : all) {
        bool isSent = false;
        const auto sendOnce = [&, &send = send](Player& player) {
            send(player);
            isSent = true;
        };
        ASSERT_TRUE(client.WaitFor([&] { // some end the login, and the next one begins
            client.Servers.ForEachPlayer(sendOnce);
            return isSent;
        })) << name;
        client.Step(0.1);
        ASSERT_FALSE(client.IsOpen(PopupType::BugReport)) << name;
    }
}
