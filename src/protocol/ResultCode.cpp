/*
 * Names result codes and logs refusals: LogIfRefused lets a success pass silently and hands the
 * rest to LogRefusal, which picks the log level and the wording.
 */
#include "protocol/ResultCode.h"

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"

template <> inline constexpr EnumSpan kEnumSpan<ResultCode> { 0, 127 }; // room for new ones

std::string NameOf(ResultCode code) { return EnumName(code); }

void LogRefusal(const std::string& what, ResultCode code, Refusal form)
{
    if (form == Refusal::Numbered)
        LogWriter::WriteErrorAll("[Game] An error occurred in {}. ResultCode: {}", what, int(code));
    else if (form == Refusal::Usual)
        LogWriter::WriteInfoAll("[Game] {}: {}", what, NameOf(code));
    else
        LogWriter::WriteErrorAll("[Game] {}: {}", what, NameOf(code));
}

bool LogIfRefused(int16_t result, const std::string& what, Refusal form)
{
    // Default, 0, counts as refused too, so an answer whose Result was never set is logged.
    const bool isRefused = ResultCode(result) != ResultCode::Success;
    if (isRefused)
        LogRefusal(what, ResultCode(result), form);
    return isRefused;
}
