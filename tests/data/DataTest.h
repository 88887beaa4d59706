#pragma once
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/App.h"
#include "engine/files/AppFolders.h"
#include "tests/base/LogLines.h"

// An app with a data folder of its own.
class DataTest : public testing::Test {
protected:
    DataTest() { AppFolders::Current.Data = Folder; }
    ~DataTest() override { std::filesystem::remove_all(Folder); }

    // The game's database becomes the one that the content server would deliver.
    void Deliver(const std::string& database)
    {
        app->Assets.OpenBundle(
            Bundle::FromBytes(Bundle::Write("base/script", { { "clientscript", "bytes", database } })));
    }
    // The next start of the game.
    void Restart()
    {
        app.reset();
        app.emplace();
    }

    const std::string Folder = testing::TempDir() + "data-" + std::to_string(getpid());
    LogLines log;
    std::optional<App> app { std::in_place };
};
