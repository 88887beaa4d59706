/*
 * Walks through the menu and three table screens at several window sizes and checks that what can
 * be pressed there lies in the window and under nothing else. One test then taps the buttons in
 * turn and fails on an exception in the engine's log; the other changes the size of a running
 * stage. Both gather their buttons through the fixture, which listens to the log from its
 * constructor to its destructor and owns the data folder that the stages are given.
 */
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "app/Stage.h"
#include "engine/basics/Log.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/view/Button.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/ScriptedFinger.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "ui/UIManager.h"

namespace {
struct Screen {
    const char* Name;
    std::vector<std::string> SlidOut; // parts that wait outside of the window
};

// The living menu and tables, on two phones and two tablets.
struct ButtonsTest : testing::TestWithParam<Screen> {
    ButtonsTest()
    {
        Files::CreatePrivateFolder(folder);
        EngineLog::SetConsole(false);
        _listener = EngineLog::AddListener([this](const std::string& text, const auto&, LogKind kind) {
            if (kind == LogKind::Exception)
                exceptions.push_back(text);
        });
    }
    ~ButtonsTest() override
    {
        EngineLog::RemoveListener(_listener);
        EngineLog::SetConsole(true);
        Files::DeleteTree(folder);
    }
    std::vector<Ref<SceneObject>> Buttons() const
    {
        std::vector<Ref<SceneObject>> buttons;
        for (const TouchBox* const box : App::Get().FindComponents<TouchBox>()) {
            SceneObject& object = box->Object();
            // An entry of SlidOut matches anywhere in the path: "/control/wait/" leaves out
            // whatever lies below that part, and an empty list leaves out nothing.
            const bool isOut = std::any_of(GetParam().SlidOut.begin(), GetParam().SlidOut.end(),
                [&](const std::string& part) { return object.Path().find(part) != std::string::npos; });
            if (!isOut && (object.GetComponent<Button>() || object.GetComponent<TouchEvents>()))
                buttons.push_back(&object);
        }
        return buttons;
    }
    static bool CanTouch(const SceneObject& button)
    {
        // Asks what a finger would hit at the button's own place. Anything else lying over it
        // gives another object, and so false.
        return ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(button)) == &button;
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("poker-buttons-" + std::to_string(getpid()));
    std::vector<std::string> exceptions;

private:
    int _listener;
};
} // namespace

TEST_P(ButtonsTest, LieInTheWindowAndUnderNothing)
{
    // The ratios go from 2.22 (2400x1080) to 1.33 (1024x768). Each size gets a new stage, but the
    // data folder stays the same for all four.
    for (const auto& [width, height] : { std::pair(1280, 720), { 2400, 1080 }, { 1280, 800 }, { 1024, 768 } }) {
        HostSetup setup;
        setup.Folders.Data = folder;
        Stage stage(setup, width, height, "ko", "");
        ASSERT_TRUE(stage.Show(GetParam().Name));
        stage.Running.Step(2);
        const std::vector<Ref<SceneObject>> buttons = Buttons();
        // Without a lower bound, a screen that came up empty would pass the loops below.
        EXPECT_GT(buttons.size(), 10u);
        for (const Ref<SceneObject>& button : buttons)
            EXPECT_TRUE(CanTouch(*button)) << button->Path() << " at " << width << "x" << height;

        // Each does something that ends well, one after the other.
        ScriptedFinger finger;
        for (const Ref<SceneObject>& button : buttons) {
            if (!button || !CanTouch(*button))
                continue; // another one has taken it away
            // Copied before the tap, which may destroy the button while its path is still needed
            // for the message.
            const std::string path = button->Path();
            finger.Tap(*button);
            stage.Running.Step(0.5);
            EXPECT_THAT(exceptions, testing::IsEmpty()) << path;
            // Emptied so that one button's exception isn't reported again for the next.
            exceptions.clear();
            UIManager::Instance()->CloseAllPopups(true, true);
            stage.Running.Step(0.5);
        }
    }
}

TEST_P(ButtonsTest, FollowTheWindowsSize)
{
    HostSetup setup;
    setup.Folders.Data = folder;
    Stage stage(setup, 1280, 720, "ko", "");
    ASSERT_TRUE(stage.Show(GetParam().Name));
    for (const auto& [width, height] : { std::pair(1024, 768), { 1280, 800 }, { 2400, 1080 } }) {
        ScreenInfo::SetSize(width, height);
        stage.Running.Step(1);
        // Gathered anew after each change, as the layout may have brought other objects.
        const std::vector<Ref<SceneObject>> buttons = Buttons();
        EXPECT_GT(buttons.size(), 10u);
        for (const Ref<SceneObject>& button : buttons)
            EXPECT_TRUE(CanTouch(*button)) << button->Path() << " at " << width << "x" << height;
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, ButtonsTest,
    testing::Values(Screen { "menu", {} }, Screen { "table_turn", { "/control/wait/" } },
        Screen { "table_tournament", { "/control/active/" } }, Screen { "table_watching", { "/control/" } }),
    [](const auto& info) { return info.param.Name; });
