#pragma once
#include <string>
#include <vector>

#include "base/shared/Singleton.h"

class ClientStringScript;
class ILanguageChangeObserver;
class ItemStringScript;
class ScriptStringScript;

// Holds the current language and the texts in it.
//
//   Text(TextId::Fold)
class LanguageManager : public Singleton<LanguageManager> {
public:
    // The first language of this run.
    void Init(const std::string& langCode);
    void ChangeLanguage(const std::string& langCode);

    // They take themselves off before they end.
    void AddChangeObserver(ILanguageChangeObserver* observer);
    void RemoveChangeObserver(ILanguageChangeObserver* observer);

    bool isInited() const { return _isInited; }
    const std::string& langCode() const { return _langCode; }
    // None before the game data is open.
    ClientStringScript* stringTable() const;
    ItemStringScript* itemTable() const;
    ScriptStringScript* scriptTable() const;

private:
    bool _isInited = false;
    std::string _langCode;
    std::vector<ILanguageChangeObserver*> _langaugeChangerList; // empty places: left while they were being told
    bool _isNotifying = false;
};
