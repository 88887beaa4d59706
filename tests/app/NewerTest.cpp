#include "base/scene/ApplicationManager.h"
#include "engine/core/Bundle.h"
#include "engine/sql/Database.h"
#include "protocol/ChatMessages.h"
#include "protocol/MessageCodec.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/view/PlayerFrameUI.h"
#include "tests/app/PlayTest.h"
#include "tools/publish/Publish.h"
#include "ui/popup/PopupType.h"

namespace fs = std::filesystem;

// An installed client whose servers, game data and content know one thing more, or one thing less, than it does.
namespace {
struct Change {
    std::string Bundle, File; // an object file
    std::string From, To;
};

class NewerTest : public PlayTest {
protected:
    // In place of the content that this client would have got, with the next version's number.
    void Publish(const std::vector<std::string>& statements, const std::vector<Change>& changes)
    {
        const std::string web = folder + "/web", script = folder + "/script.db";
        const fs::path packed = folder + "/packed";
        const auto published = Bundle::Open(web + "/1_0/Android/base.script.bytes");
        Files::WriteText(script, published->Read(published->Entries().front()));
        for (const std::string& statement : statements)
            Database(script).Execute(statement);
        fs::copy("build/content", packed, fs::copy_options::recursive);
        for (const Change& change : changes)
            Make(change, packed / (change.Bundle + ".bundle"));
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
    static void Make(const Change& change, const std::string& path)
    {
        const auto bundle = Bundle::Open(path);
        std::vector<Bundle::File> files;
        for (const Bundle::Entry& entry : bundle->Entries()) {
            std::string bytes(bundle->Read(entry).View());
            if (entry.Path == change.File) {
                const size_t place = bytes.find(change.From);
                ASSERT_NE(place, bytes.npos) << change.From;
                bytes.replace(place, change.From.size(), change.To);
            }
            files.push_back({ entry.Path, entry.Ending, std::move(bytes) });
        }
        Files::ReplaceFile(path, AsBytes(Bundle::Write(bundle->Name(), std::move(files))));
    }
};
} // namespace

TEST_F(NewerTest, WithMoreHePlaysOn)
{
    const std::string table = "base/object/game/table", menu = "base/object/ui/menu";
    Publish({ "create table holdem_league (idx int, name text)", "alter table holdem_item_list add column weight int",
                "insert into game_supportlanguage (code) values ('fr')",
                "insert into sys_language (code, local_name) values ('fr', 'Français')",
                "insert into slot_machine_bet_money_info (type, bet_money) values (7, 5)" },
        { { menu, "tile", "<Button/>", "<Sparkle of=\"gold\"/><Button/>" },
            { menu, "tile", "<Sprite ", "<Sprite sheen=\"2\" " },
            { table, "table", "<TableUI/>", "<TableUI league=\"3\"/><LeagueUI><cup of=\"gold\"/></LeagueUI>" },
            { table, "table", "colour=\"felt_text\"", "colour=\"felt_gold\"" } });
    PlayAHand();
}

TEST_F(NewerTest, WithLessHePlaysOn)
{
    Publish({ "delete from slot_machine_bet_money_info where type=(select max(type) from slot_machine_bet_money_info)",
                "delete from game_globaldatatable where code='HOLDEM_TABLE_READY_POS'" },
        {});
    PlayAHand();
    EXPECT_FALSE(View().GetComponentBelow<ITableActionControl>()->Object().Parent()->FindPart("slot")->IsActive());
}

TEST_F(NewerTest, ATableThatCannotBeMadeGoes)
{
    Publish({}, { { "base/object/game/table", "table", "name=\"dealerbtn\"", "name=\"button\"" } });
    ASSERT_TRUE(client.WaitForMenu());
    client.Tap("bottom/play");
    EXPECT_TRUE(client.WaitFor([] { return Client::FindText("We couldn't open the table. Please try again."); }));
    client.Step(2);
    EXPECT_FALSE(Table());
    EXPECT_FALSE(client.IsOpen(PopupType::BugReport));
    EXPECT_EQ(App::Get().FindObject("/holdemgame/game/holdemTable")->Children().size(), 0u);
}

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
    PlayAHand();
    client.Servers.ForEachPlayer([](Player& player) {
        player.Send(Notify::OtherChat());
        player.Send(Notify::League());
        Notify::LongerChat chat;
        chat.AccountName = "Ada";
        chat.Param = std::to_string(Table()->tableNumber());
        chat.Message = "Hello";
        player.Send(chat);
    });
    client.Step(1);
    EXPECT_FALSE(client.IsOpen(PopupType::BugReport));
}
