#pragma once

class Types;

// Names the components of this folder, for object files.
void RegisterLeaderBoards(Types& types);
