/*
 * Hangs the chat window's template under a table, adds messages to its list and reads the labels
 * back by their height on the screen.
 */
#include "base/resource/ResourceLoader.h"
#include "engine/view/Label.h"
#include "table/hud/chatlistUI.h"
#include "tests/ui/PopupTest.h"

// The chat window of a table, on the screen.
struct ChatListTest : PopupTest {
    ChatListTest()
    {
        SceneObject& parent = table->Object();
        window = &ResourceLoader::Instance()
                      ->Load<ObjectTemplate>("base/object/game/ui", "table_chat")
                      ->Instantiate(&parent);
        list = window->Find<chatlistUI>("clippingArea/chatwindow/viewList/chatlist");
        list->Init();
    }
    // From top to bottom.
    std::vector<std::string> Lines()
    {
        Step(0.1f);
        // Keyed by height with the greatest first, so walking the map goes down the screen. Two
        // labels at the same height would leave only one entry.
        std::map<float, std::string, std::greater<>> lines;
        for (const Label* const line : list->Object().GetComponentsBelow<Label>())
            lines[line->Object().Position().Y] = line->Text();
        std::vector<std::string> texts;
        for (const auto& [y, text] : lines)
            texts.push_back(text);
        return texts;
    }
    Ref<SceneObject> window;
    Ref<chatlistUI> list;
};

TEST_F(ChatListTest, TheNewestLineIsTheLowest)
{
    list->AddChatText("[Ann] hi", 1);
    list->AddChatText("[Ben] hello", 0.7f);
    EXPECT_THAT(Lines(), testing::ElementsAre("[Ann] hi", "[Ben] hello"));
    std::string words = "[Cleo]";
    for (int i = 0; i < 30; ++i)
        words += " word" + std::to_string(i);
    list->AddChatText(words, 1);
    const auto lines = Lines();
    // The two short messages take one label each, so the long one begins at index 2. More than
    // four labels means that it was broken into at least three.
    ASSERT_GT(lines.size(), 4u);
    EXPECT_TRUE(lines[2].starts_with("[Cleo] word0"));
    EXPECT_TRUE(lines.back().ends_with("word29"));
    for (int i = 0; i < 100; ++i)
        list->AddChatText(std::to_string(i), 1);
    EXPECT_EQ(Lines().back(), "99");
}
