#pragma once
#include "engine/core/ObjectTemplate.h"
#include "tests/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"

// The fixed objects of the game with their managers ready, and a table's pop-up target beside the common one.
class PopupTest : public GameTest {
protected:
    PopupTest();

    Ref<PopupTarget> MakeTable();
    static Asset<ObjectTemplate> Load(const char* name);

    // Its object file is loaded and its effects have played.
    Ref<IPopup> Open(const PopupRecord& record, Ref<PopupTarget> on = nullptr);
    Ref<IPopup> Open(PopupType type, Ref<PopupTarget> on = nullptr) { return Open(RecordOf(type), on); }
    static PopupRecord RecordOf(PopupType type);
    bool IsOpen(const Ref<IPopup>& popup) const { return manager->IsOpenedPopup(popup); }
    // In the order in which they come: "open MsgOk", "opened MsgOk" …
    std::vector<std::string> events;

    PopupManager* const manager = PopupManager::Instance();
    UIManager* ui = nullptr;
    Ref<PopupTarget> common, table;
};
