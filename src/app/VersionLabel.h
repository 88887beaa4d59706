#pragma once
#include <string>

// Writes the versions of app and content on the loading screen, if it has a place for them.
void ShowVersion(const std::string& bundleVersion);
