/*
 * Writes the text for its number at creation, when the number changes and when the language does.
 */
#include "ui/screen/LocalizingUILabel.h"

#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"

void LocalizingUILabel::Describe(ComponentInfo& info) { info.Field("Idx", &LocalizingUILabel::_idx); }

void LocalizingUILabel::SetIdx(int32_t idx)
{
    _idx = idx;
    Refresh();
}

void LocalizingUILabel::OnCreated()
{
    _label = Object().GetComponent<Label>();
    Refresh();
    LanguageManager::Instance()->AddChangeObserver(this);
}

// Taken off the manager's list, so that no language change is sent to a destroyed component.
void LocalizingUILabel::OnDestroyed() { LanguageManager::Instance()->RemoveChangeObserver(this); }

void LocalizingUILabel::Refresh()
{
    // SetIdx before OnCreated only stores the number, as there is no label yet; OnCreated then
    // writes the text.
    if (_label && LanguageManager::Instance()->isInited())
        _label->SetText(LanguageManager::Instance()->stringTable()->GetString(_idx));
}
