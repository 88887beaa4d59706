#pragma once

class Types;

// The shop's components, by the names that object files use.
void RegisterShop(Types& types);
