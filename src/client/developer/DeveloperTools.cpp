/*
 * Sets up logging and buttons on a developer's device; elsewhere both entry points do nothing.
 * Join only subscribes to onRun, so it must be called before that event fires. Start needs the
 * UIManager and its common layer.
 */
#include "client/developer/DeveloperTools.h"

#include "base/log/LogChannelFactory.h"
#include "base/scene/ApplicationManager.h"
#include "client/developer/DebugConsolePopup.h"
#include "engine/device/HostSetup.h"
#include "ui/UIManager.h"

static void CloseLogs()
{
    LogWriter::Remove(LogChannelType::Console);
    LogWriter::Remove(LogChannelType::Custom);
}

static void OpenLogs()
{
    LogWriter::Create(LogChannelType::Console);
    LogWriter::Create(LogChannelType::Custom,
        LogChannelCustom::Callback([](LogLevelType, const std::string& line) { DebugConsolePopup::AddLog(line); }));
    LogWriter::CanLogDebug(true);
    // Takes both channels away again when the application ends.
    App::Get().OnEnd.AddLast(&CloseLogs);
}

void DeveloperTools::Join()
{
    if (HostSetup::Get().IsForDeveloper)
        ApplicationManager::Instance()->onRun.Add(&OpenLogs);
}

void DeveloperTools::Start()
{
    if (HostSetup::Get().IsForDeveloper)
        UIManager::AddOverlay(*UIManager::Instance()->commonLayer(), "base/object/common", "developer_buttons");
}
