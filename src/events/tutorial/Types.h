#pragma once

class Types;

// Names the components of this folder, for object files.
void RegisterTutorial(Types& types);
