/*
 * Switches the language in a fixed order: font, text tables, observers, so that an observer
 * already reads the new texts when it is told. The tables belong to GameScript and are fetched at
 * each use; one that isn't there is passed over. An observer may add, remove or switch again while
 * the round runs.
 */
#include "data/texts/LanguageManager.h"

#include "base/log/LogWriter.h"
#include "data/GameScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/ILanguageChangeObserver.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/ScriptStringScript.h"
#include "engine/view/Font.h"

ClientStringScript* LanguageManager::stringTable() const { return GameScript::clientStringData.get(); }
ItemStringScript* LanguageManager::itemTable() const { return GameScript::itemStringData.get(); }
ScriptStringScript* LanguageManager::scriptTable() const { return GameScript::scriptStringData.get(); }

void LanguageManager::Init(const std::string& langCode)
{
    _isInited = true;
    ChangeLanguage(langCode);
}

void LanguageManager::ChangeLanguage(const std::string& langCode)
{
    if (langCode == _langCode)
        return;
    _langCode = langCode;
    Font::SetLanguage(langCode);
    if (stringTable())
        stringTable()->ReloadStringList(langCode);
    if (itemTable())
        itemTable()->ReloadStringList(langCode);
    if (scriptTable())
        scriptTable()->ReloadStringList(langCode);

    // A switch from within an observer's call starts a round inside this one. It finds the flag
    // set and leaves the clearing up to the outermost round.
    const bool isOuter = !std::exchange(_isNotifying, true);
    // Goes by index because an added observer may make the vector move its elements; one added now
    // is still told in this round.
    for (size_t i = 0; i < _langaugeChangerList.size(); ++i) {
        if (_langaugeChangerList[i])
            _langaugeChangerList[i]->OnLanguageChanged(_langCode);
    }
    if (isOuter) {
        std::erase(_langaugeChangerList, nullptr);
        _isNotifying = false;
    }
}

void LanguageManager::AddChangeObserver(ILanguageChangeObserver* observer)
{
    if (std::count(_langaugeChangerList.begin(), _langaugeChangerList.end(), observer))
        LogWriter::WriteErrorAll("[LanguageManger] Already added langauge change observer");
    else
        _langaugeChangerList.push_back(observer);
}

void LanguageManager::RemoveChangeObserver(ILanguageChangeObserver* observer)
{
    // Erasing during a round would shift the others: if A of A, B, C went at i = 0, B would move
    // to 0 and be skipped.
    if (_isNotifying)
        std::replace(_langaugeChangerList.begin(), _langaugeChangerList.end(), observer,
            static_cast<ILanguageChangeObserver*>(nullptr));
    else
        std::erase(_langaugeChangerList, observer);
}
