#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/view/TouchReceiver.h"

class Label;

// Paragraphs on a label, the newest at the bottom; a finger scrolls them.
class TextLog : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    void Add(const std::string& paragraph);
    int Count() const { return int(_paragraphs.size()); }
    // Empty outside of the list.
    std::string TextAt(int index) const;

    // By lines, toward the older ones.
    void Scroll(float lines);

private:
    void OnCreated() override;
    void OnDrag(Vector2 way) override;
    Label* GetLabel() const;
    size_t LinesThatFit() const;
    void ShowText();

    Ref<Label> _label; // until one is set, the object's own
    std::vector<std::string> _paragraphs;
    std::vector<std::string> _lines; // as the label breaks them
    float _scrolled = 0; // lines below the label's last one
};
