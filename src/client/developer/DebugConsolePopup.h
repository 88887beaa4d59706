#pragma once
#include <string>

#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class TextLog;

// Shows log lines at the upper edge of the screen and copies them. Lines wait until a console is open.
//
//   LogWriter::Create(LogChannelType::Custom,
//       LogChannelCustom::Callback([](LogLevelType, const auto& line) { DebugConsolePopup::AddLog(line); }));
class DebugConsolePopup : public PopupOf<DebugConsolePopupData> {
public:
    static void Describe(ComponentInfo& info);
    static void AddLog(const std::string& text); // from any thread

    void OnInit() override;
    void OnOpen(const DebugConsolePopupData& data) override { Refresh(); }
    Routine BeginOpen() override;

    void OnOK();
    void OnCopyLastLines() { Copy(50); }
    void OnCopyAll() { Copy(INT32_MAX); }

private:
    void OnFrame() override { Refresh(); }
    void Refresh();
    void Copy(int count);

    Ref<TextLog> _textList;
};
