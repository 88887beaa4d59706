#include "engine/view/TextField.h"

#include <SDL.h>

#include "engine/basics/Text.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Label.h"
#include "engine/view/ScreenInfo.h"

static constexpr double kBlink = 0.5; // seconds on, and as many off
static constexpr double kLate = 2; // seconds within which an input method hands in a word that was cut short
// Shares of the field's width: how near to its ends a tap moves the text on, and how far.
static constexpr float kEnds = 0.1f, kPage = 0.75f;

// What a field has taken in before the input method did. Its copy comes to whichever field has the focus by then.
static struct {
    std::u32string Letters;
    double Until = 0;
} s_late;

void TextField::Describe(ComponentInfo& info)
{
    info.Field("label", &TextField::_label);
    info.Field("caret", &TextField::_caret);
    info.Field("hint", &TextField::_hint);
    info.Field("focus", &TextField::_focusLook);
    info.Field("limit", &TextField::_limit);
    info.Field("allowed", &TextField::_allowed);
    info.Field("onChange", &TextField::Changed);
    info.Field("onSubmit", &TextField::Submitted);
}

static std::string ToUtf8(std::u32string_view letters)
{
    std::string text;
    for (const char32_t letter : letters)
        AppendUtf8(text, letter);
    return text;
}

std::string TextField::Value() const { return ToUtf8(_text); }

std::string TextField::ValueWhenLeft() const
{
    std::u32string text = _text;
    return ToUtf8(text.insert(_place, _composed));
}

void TextField::SetValue(std::string_view value)
{
    std::u32string text = ToCodePoints(value);
    if (text == _text)
        return;
    // A caret at the end stays there.
    _place = _place == _text.size() ? text.size() : std::min(_place, text.size());
    _text = std::move(text);
    ShowText();
    Changed(*this);
}

void TextField::Focus() { Input::Get().Select(&Object()); }

void TextField::OnSelect(bool selected)
{
    _focused = selected && IsActiveAndEnabled();
    FinishWord();
    if (_focused)
        _place = _text.size();
    ShowText(); // says where the field lies, which the keyboard on the screen must not cover
    if (_focused)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

// The keyboard on the screen leaves with its field.
void TextField::OnDisabled()
{
    Input::Deselect(Object());
    if (_focused)
        OnSelect(false); // one that is destroyed alone isn't told
}

bool TextField::IsAllowed(char32_t letter) const
{
    if (letter < U' ' || letter == 0x7F)
        return false;
    const std::u32string allowed = ToCodePoints(_allowed);
    for (size_t i = 0; i < allowed.size(); ++i) {
        const bool isSpan = i + 2 < allowed.size() && allowed[i + 1] == U'-';
        if (letter >= allowed[i] && letter <= allowed[isSpan ? i + 2 : i])
            return true;
        i += isSpan ? 2 : 0;
    }
    return allowed.empty();
}

void TextField::Insert(std::u32string_view letters)
{
    const size_t before = _text.size();
    while (!letters.empty() && letters.back() < U' ')
        letters.remove_suffix(1);
    for (char32_t letter : letters) {
        if (letter == U'\n' && _place > 0 && _text[_place - 1] != U' ')
            letter = U' ';
        if (IsAllowed(letter) && (_limit <= 0 || _text.size() < size_t(_limit)))
            _text.insert(_text.begin() + ptrdiff_t(_place++), letter);
    }
    ShowText();
    if (_text.size() != before)
        Changed(*this);
}

void TextField::Erase(size_t place, size_t count)
{
    if (place >= _text.size())
        return;
    _text.erase(place, count);
    _place = place;
    ShowText();
    Changed(*this);
}

void TextField::TypeText(std::string_view text)
{
    Compose({}, 0);
    const std::u32string letters = ToCodePoints(text);
    if (Clock::UnscaledTime() < s_late.Until && s_late.Letters.starts_with(letters))
        s_late.Letters.erase(0, letters.size()); // long words come in pieces
    else
        Insert(letters);
}

void TextField::Compose(std::string_view text, int caret)
{
    const std::u32string before = std::exchange(_composed, ToCodePoints(text));
    _composedPlace = std::clamp<size_t>(size_t(std::max(caret, 0)), 0, _composed.size());
    if (!_composed.empty())
        s_late = {};
    ShowText();
    if (_composed != before)
        Changed(*this);
}

void TextField::FinishWord()
{
    if (_composed.empty())
        return;
    s_late = { std::exchange(_composed, {}), Clock::UnscaledTime() + kLate };
    Insert(s_late.Letters);
}

void TextField::TypeKey(int key, bool withControl)
{
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER)
        FinishWord();
    if (!_composed.empty())
        return; // keys belong to the word being composed
    switch (key) {
    case SDLK_BACKSPACE:
        if (_place > 0)
            Erase(_place - 1, 1);
        return;
    case SDLK_DELETE:
        Erase(_place, 1);
        return;
    case SDLK_LEFT:
        _place -= _place > 0;
        break;
    case SDLK_RIGHT:
        _place += _place < _text.size();
        break;
    case SDLK_HOME:
        _place = 0;
        break;
    case SDLK_END:
        _place = _text.size();
        break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        Submitted(*this);
        return;
    case SDLK_v:
        if (withControl) {
            char* text = SDL_GetClipboardText();
            Insert(ToCodePoints(text));
            SDL_free(text);
        }
        return;
    default:
        return;
    }
    ShowText();
}

// Puts the caret where the finger was, and calls the screen's keyboard if the player has put it away.
void TextField::OnClick()
{
    if (!_composed.empty()) {
        FinishWord();
        SDL_StopTextInput(); // the input method begins anew
    }
    if (_focused && !SDL_IsTextInputActive())
        SDL_StartTextInput();
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!_focused || !_label || !camera)
        return;
    const Vector2 point = _label->Object().ToLocal(camera->ToWorld(Input::Get().Position())).XY();
    _place = ToCodePoints(std::string_view(_label->Text()).substr(0, _label->LetterAt(point))).size();
    const Rectangle area = _label->LocalArea();
    const float along = (point.X - area.X) / area.Width;
    if (along < kEnds || along > 1 - kEnds)
        _label->SetTextShift(_label->TextShift() + (along < kEnds ? kPage : -kPage) * area.Width);
    ShowText();
}

void TextField::ShowText()
{
    if (!_label)
        _label = Object().GetComponent<Label>();
    if (_label) {
        _label->SetText(ValueWhenLeft());
        const size_t before = ToUtf8(_text.substr(0, _place)).size();
        _label->Underline(before, before + ToUtf8(_composed).size());
    }
    if (_hint)
        _hint->SetActive(_text.empty() && _composed.empty());
    if (_focusLook)
        _focusLook->SetActive(_focused);
    _caretTime = Clock::UnscaledTime();
    ShowCaret();
}

// Keeps the caret in sight, and tells the system's input method where its suggestions belong.
void TextField::ShowCaret()
{
    if (_caret)
        _caret->Object().SetActive(_focused);
    if (!_label)
        return;
    if (!_focused) {
        _label->SetTextShift(0);
        return;
    }
    const size_t caretByte = ToUtf8(_text.substr(0, _place) + _composed.substr(0, _composedPlace)).size();
    const Rectangle area = _label->LocalArea();
    const float margin = _caret ? float(_caret->Width()) : 1, left = area.X, right = area.X + area.Width - margin;
    const float before = _label->TextShift(), x = _label->PlaceOf(caretByte).X - before;
    const float end = _label->PlaceOf(_label->Text().size()).X - before;
    // Nothing stays empty at the right while there is more to the left.
    const float shift = std::clamp(std::clamp(before, left - x, right - x), std::min(right - end, 0.0f), 0.0f);
    _label->SetTextShift(shift);

    const Vector3 place = _label->Object().ToWorld({ x + shift, area.Y });
    if (_caret) {
        SceneObject& caret = _caret->Object();
        const Vector3 now = caret.LocalPosition();
        const float there = caret.Parent() ? caret.Parent()->ToLocal(place).X : place.X;
        caret.SetLocalPosition({ there, now.Y, now.Z });
    }
    const Camera* camera = Camera::ForLayer(Object().Layer());
    SDL_Window* window = SDL_GetKeyboardFocus();
    if (!camera || !window)
        return;
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    const Vector3 low = camera->ToScreen(place),
                  high = camera->ToScreen(_label->Object().ToWorld({ x + shift, area.Y + area.Height }));
    const float points = float(height) / float(std::max(ScreenInfo::Height(), 1));
    const SDL_Rect spot { int(low.X * points), height - int(high.Y * points), 1, int((high.Y - low.Y) * points) };
    SDL_SetTextInputRect(&spot);
}

void TextField::OnFrame()
{
    if (_focused && _caret)
        _caret->Object().SetActive(std::fmod(Clock::UnscaledTime() - _caretTime, 2 * kBlink) < kBlink);
}
