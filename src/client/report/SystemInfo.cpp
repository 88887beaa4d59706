/*
 * Builds a plain text report in blocks divided by dashed lines: time and versions, the player,
 * platform and screen, then the device's own list. DescribeSystem creates one Lines, which
 * AddPlayer fills too, and returns its text. The values are read afresh at each call, and both
 * singletons must exist by then.
 */
#include "client/report/SystemInfo.h"

#include "base/scene/ApplicationManager.h"
#include "client/player/MyUserData.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "engine/device/AppInfo.h"
#include "engine/device/DeviceInfo.h"
#include "engine/time/WallClock.h"
#include "engine/view/ScreenInfo.h"

namespace {
class Lines {
public:
    // The other overloads end up here, so each line closes with CR LF, the last one included.
    void Add(std::string_view text) { (_text += text) += "\r\n"; }
    void Add(std::string_view label, std::string_view value) { Add(std::string(label) + ": " + std::string(value)); }
    // Takes whole numbers only: level 12 becomes "level: 12". A bool would pass as 1 or 0 and a
    // float would not compile, hence PrintBool and PrintNumber below.
    void Add(std::string_view label, std::integral auto value) { Add(label, std::to_string(value)); }
    void AddSeparator() { Add(std::string(45, '-')); }
    const std::string& Text() const { return _text; }

private:
    std::string _text;
};

void AddPlayer(Lines& lines)
{
    const MyUserData& me = *MyUserData::Instance();
    lines.Add("PlayerUid", me.playerUid());
    lines.Add("accountName", me.accountName());
    lines.Add("avatarId", EnumName(me.avatarType()));
    lines.Add("avatarUrl", me.avatarUrl());
    lines.Add("bankroll", me.bankroll().Value);
    lines.Add("exp", me.exp());
    lines.Add("level", me.level());
    lines.Add("slotTodayWinMoney", me.slotTodayWinMoney().Value);
    lines.Add("titleID", me.titleID());
}
} // namespace

std::string DescribeSystem()
{
    const ApplicationManager& app = *ApplicationManager::Instance();
    const DeviceInfo device = DeviceInfo::Read();
    Lines lines;
    lines.Add(WallClock::Now().Print("yyyy-MM-dd HH:mm:ss"));
    lines.Add("GameVer", app.gameVersion);
    lines.Add("InitBundleVer", app.initBundleVersion);
    lines.Add("PatchedBundleVer", app.patchedBundleVersion);
    lines.AddSeparator();
    AddPlayer(lines);
    lines.AddSeparator();
    lines.Add("platform", device.Platform);
    lines.Add("engineVersion", AppInfo::Version); // the engine comes with the app
    lines.Add("systemLanguage", app.systemLanguage());
    lines.Add("width", ScreenInfo::Width());
    lines.Add("height", ScreenInfo::Height());
    lines.Add("dpi", PrintNumber(ScreenInfo::DotsPerInch()));
    lines.Add("fullScreen", PrintBool(ScreenInfo::IsFullScreen()));
    lines.AddSeparator();
    // These labels come from the device, so their number and order can differ from the fixed ones
    // above.
    for (const auto& [label, value] : device.List())
        lines.Add(label, value);
    lines.AddSeparator();
    return lines.Text();
}
