/*
 * Carries out what the developer's buttons ask for: opening the log console, sending the log and
 * listing textures. The console opens at once, while the other two go through Ask and run only
 * after a yes. Describe ties the methods to the names under which they are called.
 */
#include "client/developer/DebugControlHandler.h"

#include "base/text/Util.h"
#include "client/report/BugReporter.h"
#include "engine/core/ComponentInfo.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/popup/data/PlainPopupData.h"

void DebugControlHandler::Describe(ComponentInfo& info)
{
    info.Handler("OnDebugConsole", &DebugControlHandler::OnDebugConsole);
    info.Handler("OnSendTodayLog", &DebugControlHandler::OnSendTodayLog);
    info.Handler("OnPrintLoadedTexture2DList", &DebugControlHandler::OnPrintLoadedTexture2DList);
}

void DebugControlHandler::OnDebugConsole()
{
    // Keeps a second tap from opening another console.
    if (!UIManager::Instance()->IsOpenedPopupCommon(PopupType::DebugConsole, false))
        UIManager::Instance()->OpenPopupCommon(DebugConsolePopupData());
}

// Returns before the question is answered, so onYes is moved into the popup's callback and lives
// there.
static void Ask(const char* question, std::function<void()> onYes)
{
    UIManager::Instance()->OpenPopupCommon(TopMsgYesNoPopupData { { question, [onYes = std::move(onYes)](bool isYes) {
                                                                       if (isYes)
                                                                           onYes();
                                                                   } } });
}

void DebugControlHandler::OnSendTodayLog()
{
    Ask("Are you sure to send today's log to server?", [] {
        // The result comes through the delegate, which captures nothing and so doesn't depend on
        // this component still being there.
        BugReporter::Instance()->Report("_crash", Delegate<bool>([](bool isSent) {
            UIManager::Instance()->OpenPopupCommon(
                MsgOkPopupData { isSent ? "Succeeded sending Today log" : "Failed sending Today log" });
        }));
    });
}

void DebugControlHandler::OnPrintLoadedTexture2DList()
{
    Ask("Are you sure to print loaded Texture2D list?", [] { Util::SearchTypeOrderByMemory(AssetKind::Texture, 30); });
}
