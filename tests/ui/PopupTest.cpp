/*
 * Sets up what pop-up tests share: the start scene, a table target beside the common one, the
 * pop-up manager and the UI manager, made ready in that order. Listeners on the manager's four
 * stages write each pop-up's course into events. Open asks the manager for a pop-up and steps
 * time, so that it can hand back what the callback delivered.
 */
#include "tests/ui/PopupTest.h"

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "tests/ui/PopupRecords.h"
#include "ui/popup/PopupType.h"

PopupTest::PopupTest()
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
        // what is kept as a bare pointer, which is enough because note is only given string
        // literals.
        return Delegate<IPopup&>([this, what](IPopup& popup) {
            events.push_back(std::string(what) + PopupType_CONVERTER::toType(popup.popupType()));
        });
    };
    manager->onReadyToOpen.Add(note("open "));
    manager->onOpened.Add(note("opened "));
    manager->onReadyToClose.Add(note("close "));
    manager->onClosed.Add(note("closed "));
}

Ref<PopupTarget> PopupTest::MakeTable()
{
    return Make(R"(<object layer="table"><UIRoot/><object name="popups"><PopupTarget/></object></object>)")
        .Find<PopupTarget>("popups");
}

Asset<ObjectTemplate> PopupTest::Load(const char* name)
{
    return ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup", name);
}

Ref<IPopup> PopupTest::Open(const PopupRecord& record, Ref<PopupTarget> on)
{
    // The callback writes to this local by reference, so the wait below has to be long enough for
    // it to come before the return.
    Ref<IPopup> opened;
    manager->OpenPopupTarget(
        on ? on : common, record.Popup, record.Data, {}, [&opened](IPopup* popup) { opened = popup; });
    Step(0.5f);
    return opened;
}

PopupRecord PopupTest::RecordOf(PopupType type)
{
    for (const PopupRecord& record : PopupRecords()) {
        if (record.Popup == type)
            return record;
    }
    throw std::logic_error(PopupType_CONVERTER::toType(type) + " is not in tests/ui/PopupRecords.h");
}
