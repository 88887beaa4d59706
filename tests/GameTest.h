#pragma once
#include <gmock/gmock.h>
#include <mutex>

#include "engine/basics/EnumNames.h"
#include "engine/core/App.h"
#include "engine/device/Desktop.h"
#include "engine/device/HostSetup.h"
#include "engine/host/DesktopHost.h"
#include "engine/view/Input.h"
#include "engine/view/ScriptedFinger.h"
#include "engine/view/View.h"
#include "tests/LogLines.h"

// The client without window, sound and network, for the tests of every folder above the engine. Each test has a new app
// with the components of all folders that its program links, the packed content as built-in resources, an empty data
// folder, and a clock that moves by steps.
//
//   TEST_F(GameTest, LogoLeaves)
//   {
//       SceneObject& logo = Make("builtin/logo");
//       finger.Tap(*logo.FindPart("UI Root/close"));
//       Step(0.5f);
class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;

    void Step(float seconds) { app.Step(seconds); }
    // The same in the background, then the return.
    void Pause(float seconds);
    // A copy of a template, as "base/object/ui/popup/popupeffect", or of an object file's text; with its first two
    // frames behind it.
    SceneObject& Make(std::string_view pathOrText, SceneObject* parent = nullptr);

    // What reached the engine's log as an exception or error since the last call. A test that leaves any behind fails.
    std::vector<std::string> TakeExceptions();

private:
    struct DataFolder {
        explicit DataFolder(HostSetup& setup);
        ~DataFolder();
        const std::string Path;
    };

protected:
    LogLines log;
    HostSetup setup;

private:
    const DataFolder _folder { setup };

protected:
    App app;
    View view;
    Input input;
    ScriptedFinger finger;
    Desktop desktop { setup };
    DesktopHost host { setup, desktop };

private:
    std::mutex _mutex;
    std::vector<std::string> _exceptions;
    int _listener;
};

// Failed comparisons name what they compare.
template <class E>
requires std::is_enum_v<E>
void PrintTo(const E& value, std::ostream* out) { *out << EnumName(value); }
template <class T>
requires requires(const T& value) { value.ToString(); }
void PrintTo(const T& value, std::ostream* out) { *out << value.ToString(); }
