/*
 * Lets a text file switch events on and off while the servers run. The constructor fills a missing
 * file with the events that are on; Follow compares the text with what it last read and, if it
 * differs, starts or ends the events in kCodes by whether a line names them.
 */
#include "standin/game/event/EventFile.h"

#include <filesystem>

#include "engine/basics/EnumNames.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"
#include "standin/game/StandIn.h"

namespace {
constexpr EventCode kCodes[] = { EventCode::DailyLogin, EventCode::DoOverAgain, EventCode::TimeWinLoseBonus,
    EventCode::ValentinesDay, EventCode::FirstPurchaseBonus };
}

EventFile::EventFile(StandIn& servers, std::string path)
    : _servers(servers)
    , _path(std::move(path))
{
    if (std::filesystem::exists(_path))
        return;
    std::string text;
    for (const EventCode code : kCodes) {
        if (servers.IsEventOn(code))
            text += EnumName(code) + "\n";
    }
    Files::WriteAll(_path, AsBytes(text));
}

void EventFile::Follow()
{
    // Without the file the events stay as they are.
    if (!std::filesystem::exists(_path))
        return;
    std::string text(AsText(Files::ReadAll(_path)));
    // Unchanged text does nothing, so an event switched elsewhere stays that way until the file is
    // edited.
    if (text == _text)
        return;
    _text = std::move(text);
    for (const EventCode code : kCodes) {
        bool isNamed = false;
        for (const std::string_view line : SplitDroppingEmpty(_text, "\n"))
            isNamed |= Trim(line) == EnumName(code);
        isNamed ? _servers.StartEvent(code) : _servers.EndEvent(code);
    }
}
