/*
 * Gathers log lines from any thread in a shared list and moves them into the text area while a
 * console is open, at its opening and on each frame. The list is static, so lines logged before
 * the popup exists are kept for it. Everything but AddLog works on the popup's own parts.
 */
#include "client/developer/DebugConsolePopup.h"

#include <mutex>

#include "base/plugin/NativePluginManager.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "engine/view/TextLog.h"
#include "ui/UIManager.h"

static std::mutex s_lock;
static std::vector<std::string> s_debugText; // not shown yet

void DebugConsolePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &DebugConsolePopup::OnOK);
    info.Handler("OnCopyLastLines", &DebugConsolePopup::OnCopyLastLines);
    info.Handler("OnCopyAll", &DebugConsolePopup::OnCopyAll);
}

void DebugConsolePopup::AddLog(const std::string& text)
{
    const std::lock_guard lock(s_lock);
    s_debugText.push_back(text);
}

void DebugConsolePopup::OnInit()
{
    SetLayer(PopupLayer::Top);
    _textList = FindPart<TextLog>("textArea");
}

void DebugConsolePopup::Refresh()
{
    std::vector<std::string> lines;
    {
        // The lock covers only the swap. Loggers needn't wait for the text area, and a line logged
        // while Add runs can't lock the same mutex twice.
        const std::lock_guard lock(s_lock);
        lines.swap(s_debugText);
    }
    for (const std::string& line : lines)
        _textList->Add(line);
}

// Its bar hangs from the screen's upper edge.
Routine DebugConsolePopup::BeginOpen()
{
    const auto background = FindPart<Sprite>("background");
    const auto bar = FindPart<Widget>("bar");
    if (const Camera* camera = Camera::ForLayer(Object().Layer()); camera && background && bar) {
        const Vector3 corner = camera->ToWorld({ 0, float(ScreenInfo::Height()), camera->NearDistance() });
        // The opening effect may have made it small already.
        const Vector3 scale = Object().LocalScale(), place = Object().LocalPosition();
        // ToLocal divides by the object's scale, so the edge is measured at full size and the
        // effect's scale put back afterwards.
        Object().SetLocalScale(Vector3::One());
        const float top = Object().ToLocal(corner).Y;
        Object().SetLocalScale(scale);
        // With top at 360, a background 600 high and a bar 40 high, Y becomes 360 + 300 - 40 =
        // 620. A background centred there ends at 320, one bar's height below the edge.
        Object().SetLocalPosition({ place.X, top + float(background->Height() / 2 - bar->Height()), place.Z });
    }
    return IPopup::BeginOpen();
}

void DebugConsolePopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

void DebugConsolePopup::Copy(int count)
{
    std::string text;
    // Of 120 lines the last 50 start at index 70. With INT32_MAX the difference is negative, and
    // max makes it 0: all lines.
    for (int i = std::max(0, _textList->Count() - count); i < _textList->Count(); ++i)
        text += _textList->TextAt(i) + "\n";
    if (const auto& host = NativePluginManager::Instance()->plugin)
        host->CopyStringToClipboard(text);
    UIManager::Instance()->PlayClickSFX();
}
