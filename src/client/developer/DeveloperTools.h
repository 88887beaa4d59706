#pragma once

// With HostSetup::IsForDeveloper the log is written to the terminal as well, and buttons for it lie on every screen.
namespace DeveloperTools {
void Join();
void Start();
} // namespace DeveloperTools
