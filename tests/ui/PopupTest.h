#pragma once
#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "engine/core/ObjectTemplate.h"
#include "tests/GameTest.h"
#include "tests/ui/PopupRecords.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"

// The fixed objects of the game with their managers ready, and a table's pop-up target beside the common one.
class PopupTest : public GameTest {
protected:
    PopupTest()
    {
        GameScript::Create();
        app.LoadScene("init");
        app.StepFrame();
        common = App::Get().FindObject("/holdemgame/ui/popupCamera/common_ui/popup")->GetComponent<PopupTarget>();
        table = MakeTable();
        manager->Init(common, &Load("popupeffect")->Instantiate(), Load("popup_backscreen"));
        ui = UIManager::Instance();
        ui->Init();
        Step(0.1f);
        const auto note = [this](const char* what) {
            return Delegate<IPopup&>([this, what](IPopup& popup) {
                events.push_back(std::string(what) + PopupType_CONVERTER::toType(popup.popupType()));
            });
        };
        manager->onReadyToOpen.Add(note("open "));
        manager->onOpened.Add(note("opened "));
        manager->onReadyToClose.Add(note("close "));
        manager->onClosed.Add(note("closed "));
    }

    Ref<PopupTarget> MakeTable()
    {
        return Make(R"(<object layer="table"><UIRoot/><object name="popups"><PopupTarget/></object></object>)")
            .Find<PopupTarget>("popups");
    }

    static Asset<ObjectTemplate> Load(const char* name)
    {
        return ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup", name);
    }

    // Its object file is loaded and its effects have played.
    Ref<IPopup> Open(const PopupRecord& record, Ref<PopupTarget> on = nullptr)
    {
        Ref<IPopup> opened;
        manager->OpenPopupTarget(
            on ? on : common, record.Popup, record.Data, {}, [&opened](IPopup* popup) { opened = popup; });
        Step(0.5f);
        return opened;
    }
    Ref<IPopup> Open(PopupType type, Ref<PopupTarget> on = nullptr) { return Open(RecordOf(type), on); }
    static PopupRecord RecordOf(PopupType type)
    {
        for (const PopupRecord& record : PopupRecords()) {
            if (record.Popup == type)
                return record;
        }
        throw std::logic_error(PopupType_CONVERTER::toType(type) + " is not in tests/ui/PopupRecords.h");
    }
    bool IsOpen(const Ref<IPopup>& popup) const { return manager->IsOpenedPopup(popup); }
    // In the order in which they come: "open MsgOk", "opened MsgOk" …
    std::vector<std::string> events;

    PopupManager* const manager = PopupManager::Instance();
    UIManager* ui = nullptr;
    Ref<PopupTarget> common, table;
};
