#pragma once
#include "engine/core/Routine.h"

class Types;

// The list of what the game is made of stands in Features.cpp.

// Names the components of all folders, for object files.
void RegisterFeatures(Types& types);
// Joins what lies low in the order of the folders to those above it that it has to reach. Before the app runs.
void JoinFeatures();
// Makes what lives for the whole run, once the game's data and scenes are there.
Routine StartFeatures();
