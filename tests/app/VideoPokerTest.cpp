#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

#include "client/player/MyUserData.h"
#include "engine/files/Files.h"
#include "engine/view/Sprite.h"
#include "minigames/ICardUI.h"
#include "minigames/JacksOrBetterUI.h"
#include "minigames/MiniGameManager.h"
#include "standin/player/Client.h"
#include "ui/popup/PopupType.h"

// No button leads there yet. It saves pictures of what it plays in build/pictures/.
TEST(VideoPokerTest, DealsWhatTheServerDealt)
{
    // The process id keeps test runs that happen at the same time out of each other's folder. Both
    // rounds share it, and it is deleted after the last client is gone.
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-video-" + std::to_string(getpid()));
    Files::CreatePrivateFolder(folder);
    for (const auto& [width, height] : { std::pair(1280, 720), std::pair(1024, 768) }) {
        Client client(folder, width, height, true);
        ASSERT_TRUE(client.WaitForMenu());
        MiniGameManager::Instance()->OpenMinigame(MinigameType::JacksOrBetter);
        // Looked up afresh at each call, because the screen is closed and opened again during the
        // test. A null result means that it is gone.
        const auto screen = [] { return App::Get().FindObject("/holdemgame/game/jacksorbetter"); };
        ASSERT_TRUE(client.WaitFor([&] { return screen() && !App::Get().FindObject("/mainmenu"); }));
        client.Step(3);
        ScriptedFinger finger;
        // Needs the screen and the part to exist, since both are dereferenced. The half second
        // afterwards lets the tap take effect and counts towards the timings below.
        const auto tap = [&](const char* part) {
            finger.Tap(*screen()->FindPart(part));
            client.Step(0.5);
        };
        const auto save = [&](const std::string& name) {
            std::filesystem::create_directories("build/pictures");
            const std::string png = client.CapturePng();
            std::ofstream("build/pictures/videopoker-" + name + "-" + std::to_string(width) + ".png", std::ios::binary)
                << png;
        };
        // Joins the sprite names from left to right: "Jh", "2c", "Jd", "5s" and "9h" give
        // "Jh2cJd5s9h".
        const auto cards = [&] {
            std::string cards;
            for (int i = 1; i <= 5; ++i)
                cards += screen()->FindPart<Sprite>("card/c" + std::to_string(i) + "/spr_card")->SpriteName();
            return cards;
        };
        const uint64_t chips = MyUserData::Instance()->bankroll().Value;

        // One step down and one up must end at a bet of 500, the amount the request below carries.
        tap("bottom/bet_status/bet_down");
        tap("bottom/bet_status/bet_up");
        EXPECT_TRUE(client.FindText("500"));
        // The hand has to be laid ready before the tap that asks for it.
        client.Servers.Play().Deal("Jh 2c Jd 5s 9h");
        tap("bottom/deal");
        save("dealing");
        client.Step(3);
        save("dealt");
        EXPECT_EQ(cards(), "Jh2cJd5s9h");
        // The balance was noted before the bet, so 1000 is what the pair of jacks gains after the
        // stake.
        EXPECT_EQ(MyUserData::Instance()->bankroll(), chips + 1000);

        // Asked once, however often he taps; without an answer he may ask again.
        client.Servers.TakeReceived();
        // From here the request stays unanswered. The second tap must not send another, and after
        // a while a message tells the player, which has to be closed before he deals again.
        client.Servers.Game().Silence();
        tap("bottom/deal");
        tap("bottom/deal");
        EXPECT_EQ(std::ranges::count(client.Servers.TakeReceived(), "Request::DealJacksOrBetter {BetMoney: 500}"), 1);
        EXPECT_TRUE(client.WaitFor([&] { return client.IsOpen(PopupType::MsgOk); }));
        client.Step(1);
        client.TapIn(PopupType::MsgOk, "ok");
        client.Servers.Play().Deal("Ah Kh Qh Jh Th");
        tap("bottom/deal");
        // With the half second inside tap, the second deal comes about 0.7 seconds after the
        // first.
        client.Step(0.2);
        client.Servers.Play().Deal("2h 3d 4c 5s 7h"); // deals anew while the first hand still opens
        tap("bottom/deal");
        client.Step(4);
        // A card left over from the interrupted hand would show up here as one of the royal flush.
        EXPECT_EQ(cards(), "2h3d4c5s7h");

        const SceneObject& card = *screen()->FindPart("card/c1");
        card.GetComponent<ICardUI>()->AlphaTarget(1, 0.5f, 0.2f);
        client.Step(0.5);
        // An exact comparison works because 0.5 has an exact float value, and the fade must end on
        // its target, not near it.
        EXPECT_EQ(card.FindPart<Sprite>("spr_card")->Alpha(), 0.5f);

        tap("_TopLeft/back");
        EXPECT_TRUE(client.WaitForMenu());
        EXPECT_FALSE(screen());

        MiniGameManager::Instance()->OpenMinigame(MinigameType::JacksOrBetter);
        ASSERT_TRUE(client.WaitFor([&] { return screen() && !App::Get().FindObject("/mainmenu"); }));
        client.Step(3);
        // The connection is cut before the tap, so the deal cannot be answered and the client must
        // find its own way back to the menu.
        client.Servers.Game().Cut();
        tap("bottom/deal");
        EXPECT_TRUE(client.WaitForMenu());
        EXPECT_FALSE(screen());
    }
    Files::DeleteTree(folder);
}
