#pragma once
#include <string>
#include <string_view>

#include "engine/core/Component.h"
#include "engine/view/TouchReceiver.h"

class Label;
class Widget;

// A line of text that the player types. It writes to a label, which may share its object. Neither the hint that shows
// while it is empty nor a word that is still being composed belongs to its value.
class TextField : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    std::string Value() const;
    // With the word that is still being composed: what buttons beside it go by, as a tap on them leaves the field.
    std::string ValueWhenLeft() const;
    // May be called every frame while the player types: focus, caret and composition stay.
    void SetValue(std::string_view value);
    bool HasFocus() const { return _focused && IsActiveAndEnabled(); }
    void Focus();

    Event<TextField&> Changed; // also by a word that is being composed
    // The return key, or its counterpart on a keyboard on the screen.
    Event<TextField&> Submitted;

    // --- from the input, while it has the focus
    void TypeText(std::string_view text);
    void TypeKey(int key, bool withControl);
    // A word that isn't finished, and the caret's place in it, in letters.
    void Compose(std::string_view text, int caret);

private:
    void OnCreated() override { ShowText(); }
    void OnFrame() override;
    void OnDisabled() override;
    void OnSelect(bool selected) override;
    void OnClick() override;
    void Insert(std::u32string_view letters);
    void FinishWord();
    void Erase(size_t place, size_t count);
    bool IsAllowed(char32_t letter) const;
    void ShowText();
    void ShowCaret();

    Ref<Label> _label; // until one is set, the object's own
    Ref<Widget> _caret;
    Ref<SceneObject> _hint, _focusLook;
    int _limit = 0; // letters; 0: any number
    std::string _allowed; // letters and spans such as "0-9A-Za-z"; empty: all

    std::u32string _text, _composed;
    size_t _place = 0; // the caret's, in letters
    size_t _composedPlace = 0;
    bool _focused = false;
    double _caretTime = 0; // since when it blinks
};
