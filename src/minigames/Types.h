#pragma once

class Types;

// The mini-games' components, by the names that object files use.
void RegisterMinigames(Types& types);
