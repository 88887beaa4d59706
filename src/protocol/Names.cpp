/*
 * Gives the protocol's enums their names as text, each overload handing its value on to the shared
 * EnumName template.
 */
#include "engine/basics/EnumNames.h"
#include "protocol/Command.h"
#include "protocol/ResultCode.h"

template <> inline constexpr EnumSpan kEnumSpan<Command> { 0, 145 };
template <> inline constexpr EnumSpan kEnumSpan<ResultCode> { 0, 72 };

std::string NameOf(Category category) { return EnumName(category); }
std::string NameOf(Command command) { return EnumName(command); }
std::string NameOf(ResultCode code) { return EnumName(code); }
