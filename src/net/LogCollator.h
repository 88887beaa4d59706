#pragma once
#include <array>
#include <string>

namespace Kuv::Common {
// A word of a log sentence, as it is printed.
struct LogWord {
    enum Kind { Subject, Verb, Object, Extra };

    Kind Place;
    std::string Text;
};

// A line of the transport's log: subjects, verbs, objects and extras, whatever their order here.
//
//   LogCollator() + NLogS(NLogS::Session, "2:7") + NLogV(NLogV::Full) + NLogX("MemoryStreamEx buffer")
//   ◈Session(2:7) ●Full  ※MemoryStreamEx buffer
class LogCollator {
public:
    LogCollator& Add(const LogWord& word)
    {
        _words[word.Place] += word.Text;
        return *this;
    }
    friend LogCollator operator+(LogCollator collator, const LogWord& word) { return std::move(collator.Add(word)); }

    std::string ToString() const { return _words[0] + " " + _words[1] + " " + _words[2] + " " + _words[3]; }
    operator std::string() const { return ToString(); }

private:
    std::array<std::string, 4> _words;
};
} // namespace Kuv::Common
