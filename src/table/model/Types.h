#pragma once

class Types;

// Names the components of the strip of tables, for object files.
void RegisterTables(Types& types);
