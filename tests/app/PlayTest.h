#pragma once
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "engine/files/Files.h"
#include "standin/player/Client.h"

// Everything from the start scene on, drawn off-screen. The folder keeps what a client knows for its next start.
class PlayTest : public testing::Test {
protected:
    PlayTest() { Files::CreatePrivateFolder(folder); }
    ~PlayTest() override { Files::DeleteTree(folder); }

    const std::string folder = std::filesystem::temp_directory_path() / ("poker-play-" + std::to_string(getpid()));
};
