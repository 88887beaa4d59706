#pragma once
#include <string>

// Describes versions, player and device for a bug report, one value a line.
std::string DescribeSystem();
