#include "engine/view/TextField.h"

#include <SDL.h>

#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Input.h"
#include "engine/view/Widget.h"

void TextField::Describe(ComponentInfo& info)
{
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

void TextField::OnCreated() { ShowText(); }

void TextField::OnDisabled()
{
    if (_focused)
        Input::Get().Select(nullptr);
}

std::string TextField::Value() const { return ToUtf8(_text); }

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
    _composed.clear();
    if (_focused) {
        _place = _text.size();
        SDL_StartTextInput();
    } else {
        SDL_StopTextInput();
    }
    ShowText();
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
    for (const char32_t letter : letters) {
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
    _composed.clear();
    Insert(ToCodePoints(text));
}

void TextField::Compose(std::string_view text, int caret)
{
    _composed = ToCodePoints(text);
    _composedPlace = std::clamp<size_t>(size_t(std::max(caret, 0)), 0, _composed.size());
    ShowText();
}

void TextField::TypeKey(int key, bool withControl)
{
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

void TextField::OnClick() { }

void TextField::ShowText()
{
    if (_hint)
        _hint->SetActive(_text.empty() && _composed.empty());
    if (_focusLook)
        _focusLook->SetActive(_focused);
}
