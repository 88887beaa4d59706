#pragma once
#include <string>
#include <vector>

class App;

// The menu with its pop-ups, and tables in the middle of a hand, for pictures and tests: the whole client, told of them
// as a server would.
namespace SampleScreens {
std::vector<std::string> Names();
// False when there is none of this name. The game data must be open.
bool Show(App& app, const std::string& name);
} // namespace SampleScreens
