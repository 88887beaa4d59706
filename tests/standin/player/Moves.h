#pragma once
#include <functional>
#include <vector>

class RestlessPlayer;

struct Move {
    const char* Name;
    int Weight; // how often he does it, compared to the others
    std::function<void(RestlessPlayer& player)> Do;
};

const std::vector<Move>& Moves(); // what a player does
const std::vector<Move>& Troubles(); // what happens to him
