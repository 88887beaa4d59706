/*
 * Keeps paragraphs together with the lines a label breaks them into, and shows as many lines as
 * fit, counted up from the scrolled place. Add wraps a paragraph once, when it arrives, so its
 * breaks stay as they were then; without a label it is kept but adds no lines. Adding, scrolling
 * and dragging all end in ShowText, which puts the visible lines together anew.
 */
#include "engine/view/TextLog.h"

#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/View.h"

void TextLog::Describe(ComponentInfo& info) { info.Field("label", &TextLog::_label); }

void TextLog::OnCreated() { ShowText(); }

Label* TextLog::GetLabel() const { return _label ? _label.Get() : Object().GetComponent<Label>(); }

std::string TextLog::TextAt(int index) const
{
    return index >= 0 && index < Count() ? _paragraphs[size_t(index)] : std::string();
}

void TextLog::Add(const std::string& paragraph)
{
    const size_t before = _lines.size();
    _paragraphs.push_back(paragraph);
    if (const Label* label = GetLabel()) {
        const std::string wrapped = label->Wrap(paragraph);
        for (const std::string_view line : SplitKeepingEmpty(wrapped, "\n"))
            _lines.emplace_back(line);
    }
    // Who reads older lines goes on reading them.
    if (_scrolled > 0)
        _scrolled += float(_lines.size() - before);
    ShowText();
}

size_t TextLog::LinesThatFit() const
{
    const Label* label = GetLabel();
    return label ? std::max(size_t(float(label->Height()) / label->LineHeight()), size_t(1)) : 1;
}

void TextLog::Scroll(float lines)
{
    const float most = std::max(float(_lines.size()) - float(LinesThatFit()), 0.0f);
    _scrolled = std::clamp(_scrolled + lines, 0.0f, most);
    ShowText();
}

void TextLog::OnDrag(Vector2 way)
{
    const Label* label = GetLabel();
    const Shown* shown = label ? View::Get().Find(label->Object()) : nullptr;
    if (shown)
        Scroll(-way.Y / (label->LineHeight() * View::Get().PixelsPerUnit(*shown)));
}

void TextLog::ShowText()
{
    Label* label = GetLabel();
    if (!label)
        return;
    // Parts of a line are dropped: of 10 lines, scrolled by 2.7 with room for 3, those at 5 to 7
    // are shown.
    const size_t end = _lines.size() - std::min(size_t(_scrolled), _lines.size());
    std::string text;
    for (size_t i = end - std::min(LinesThatFit(), end); i < end; ++i) {
        text += _lines[i];
        if (i + 1 < end)
            text += '\n';
    }
    label->SetText(std::move(text));
}
