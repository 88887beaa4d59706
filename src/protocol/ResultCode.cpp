#include "protocol/ResultCode.h"

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<ResultCode> { 0, 127 }; // room for new ones

std::string NameOf(ResultCode code) { return EnumName(code); }

void LogRefusal(const std::string& what, ResultCode code)
{
    LogWriter::WriteErrorAll(
        "[Game] {}: {}", what, what.ends_with("ResultCode") ? std::to_string(int(code)) : NameOf(code));
}

bool IsSuccess(int16_t result, const std::string& what)
{
    if (ResultCode(result) == ResultCode::Success)
        return true;
    LogRefusal(what, ResultCode(result));
    return false;
}
