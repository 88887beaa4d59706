#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The numbers of some columns of a content table, row by row.
std::vector<std::vector<uint64_t>> ReadNumbers(const std::string& file, const std::vector<std::string>& columns);
