#pragma once
#include "data/texts/ILanguageChangeObserver.h"
#include "engine/core/Component.h"

class Label;

// Fills the label on its object with a numbered text, in the language that the player has chosen.
class LocalizingUILabel : public Component, public ILanguageChangeObserver {
public:
    static void Describe(ComponentInfo& info);

    int32_t Idx() const { return _idx; }
    void SetIdx(int32_t idx);
    void OnLanguageChanged(const std::string& newLangCode) override { Refresh(); }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Refresh();

    Ref<Label> _label;
    int32_t _idx = 0;
};
