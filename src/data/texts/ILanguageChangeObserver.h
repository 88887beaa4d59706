#pragma once
#include <string>

// Is told when the player switches the language, to redraw its texts.
class ILanguageChangeObserver {
public:
    virtual void OnLanguageChanged(const std::string& langCode) = 0;

protected:
    ~ILanguageChangeObserver() = default;
};
