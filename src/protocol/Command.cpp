/*
 * Gives categories and commands their names as text, searching commands from 0 to 255.
 */
#include "protocol/Command.h"

#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<Command> { 0, 255 }; // room for new ones

std::string NameOf(Category category) { return EnumName(category); }
std::string NameOf(Command command) { return EnumName(command); }
