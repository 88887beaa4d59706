#include "protocol/ResultCode.h"
#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<ResultCode> { 0, 72 };

std::string NameOf(ResultCode code) { return EnumName(code); }
