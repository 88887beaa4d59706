/*
 * Tells the server once a day what device the game runs on. SendBaseInfo compares today with the
 * day stored in the options, sends the description if they differ, and stores today. A failure is
 * logged and goes no further.
 */
#include "client/report/StatisticManager.h"

#include "base/scene/ApplicationManager.h"
#include "client/GameClient.h"
#include "data/Option.h"
#include "engine/device/DeviceInfo.h"
#include "engine/time/WallClock.h"
#include "engine/view/ScreenInfo.h"
#include "protocol/ServiceMessages.h"
#include "ui/screen/ScreenManager.h"

static constexpr char kDateFormat[] = "yyyy-MM-dd", kLastDate[] = "last_base_info_date";

static bool WasSentOn(const std::string& today)
{
    // A day never stored and an empty one both mean that nothing has been sent yet.
    const std::string last = Option::GetValue(kLastDate).value_or("");
    if (last.empty())
        return false;
    try {
        // Reading and printing it again lets only a real date count. A damaged value is logged,
        // taken as not sent, and overwritten by SendBaseInfo.
        return LocalDateTime::Parse(last, kDateFormat).Print(kDateFormat) == today;
    } catch (const std::exception& error) {
        LogWriter::WriteInfoAll("[Statistics] An error occurred while parsing last base date. msg: {}", error.what());
        return false;
    }
}

// The packet has 16 bits for these values. 70000 becomes 65535, where a plain cast would give
// 4464, and -1 becomes 0.
static uint16_t Capped(int value) { return uint16_t(std::clamp(value, 0, 0xFFFF)); }

static Request::DeviceInfo DescribeDevice()
{
    const ApplicationManager& app = *ApplicationManager::Instance();
    const ScreenManager& screen = *ScreenManager::Instance();
    const DeviceInfo device = DeviceInfo::Read();
    return { .OS = device.System,
        .Platform = device.Platform,
        .Version = app.gameVersion,
        .SystemLanguage = app.systemLanguage(),
        .DeviceModel = device.Model,
        .ScreenDpi = ScreenInfo::DotsPerInch(),
        .ScreenWidth = Capped(ScreenInfo::Width()),
        .ScreenHeight = Capped(ScreenInfo::Height()),
        .SystemMemorySize = Capped(device.SystemMemory),
        .GraphicsMemorySize = Capped(device.GraphicsMemory),
        .MaxTextureSize = Capped(device.MaxTextureSize),
        .ProcessorCount = Capped(device.ProcessorCount),
        .IsTablet = screen.IsTablet(),
        .IsHD = screen.IsHD() };
}

// A day on which it fails counts, too.
void StatisticManager::SendBaseInfo()
{
    // Read once, so that the day checked and the day stored are the same even if midnight passes
    // in between.
    const std::string today = WallClock::Now().Print(kDateFormat);
    if (WasSentOn(today))
        return;
    try {
        GameClient::Instance()->SendPacket(DescribeDevice());
    } catch (const std::exception& error) {
        LogWriter::WriteInfoAll("[Statistics] An error occurred while sending base info. msg: {}", error.what());
    }
    // Stands after the try, so it is reached after a failure as well.
    Option::SetValue(kLastDate, today);
}
