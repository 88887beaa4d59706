#pragma once
#include <string>

// Where one running client keeps its files: several, each with its own data, run side by side.
struct AppFolders {
    std::string Data; // survives restarts; Files::CreatePrivateFolder makes it
    std::string Shipped = "build/content"; // what came with the program, never written to
};
