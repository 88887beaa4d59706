#pragma once

class Types;

// The lobby's components, by the names that object files use.
void RegisterLobby(Types& types);
