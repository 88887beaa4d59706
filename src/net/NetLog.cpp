/*
 * Builds the words of a log line by joining a mark for the kind of word, the enumerator's name
 * and, unless it is empty, a value in parentheses.
 */
#include "net/NetLog.h"

#include "engine/basics/EnumNames.h"
#include "engine/basics/TypeName.h"

namespace Kuv::Net {
namespace {
std::string Print(const char* mark, const std::string& name, const std::string& value)
{
    return mark + (value.empty() ? name : name + "(" + value + ")");
}
} // namespace

NLogS::NLogS(K key, const std::string& value)
    : LogWord { Subject, Print("◈", EnumName(key), value) }
{
}

NLogV::NLogV(K key, const std::string& value)
    : LogWord { Verb, Print("●", EnumName(key), value) }
{
}

// The parameter is a reference to a polymorphic type, so typeid gives the class that was thrown,
// not std::exception.
NLogV::NLogV(const std::exception& exception)
    : NLogV(Exception, TypeName(typeid(exception)))
{
}

NLogO::NLogO(K key, const std::string& value)
    : LogWord { Object, Print("▣", EnumName(key), value) }
{
}

NLogX::NLogX(const std::string& value)
    : LogWord { Extra, "※" + value }
{
}

// Unlike Print, this keeps the parentheses when the value is empty.
NLogX::NLogX(const std::string& key, const std::string& value)
    : LogWord { Extra, "※" + key + "(" + value + ")" }
{
}
} // namespace Kuv::Net
