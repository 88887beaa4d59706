#include "protocol/ResultCode.h"

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<ResultCode> { 0, 127 }; // room for new ones

std::string NameOf(ResultCode code) { return EnumName(code); }

void LogRefusal(const std::string& what, ResultCode code, Refusal kind)
{
    const std::string shown = what.ends_with("ResultCode") ? std::to_string(int(code)) : NameOf(code);
    if (kind == Refusal::Usual)
        LogWriter::WriteInfoAll("[Game] {}: {}", what, shown);
    else
        LogWriter::WriteErrorAll("[Game] {}: {}", what, shown);
}

bool IsSuccess(int16_t result, const std::string& what, Refusal kind)
{
    if (ResultCode(result) == ResultCode::Success)
        return true;
    LogRefusal(what, ResultCode(result), kind);
    return false;
}
