#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Friends, conversations and presents for the sample screens, told as a server would.
namespace SampleFriends {
struct Person {
    uint64_t Uid;
    std::string Name;
};
void Tell(const std::vector<Person>& people); // the first five are the player's friends
void TellFound(const std::vector<Person>& people); // by their names
} // namespace SampleFriends
