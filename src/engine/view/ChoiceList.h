#pragma once
#include <string>
#include <vector>

#include "engine/core/AnyValue.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/TouchReceiver.h"

class Label;
class RowList;
class Widget;

// Shows one text out of several; a click unfolds the others below it. Each row of the list has a label, and may have a
// child "chosen" that marks the present choice.
class ChoiceList : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    void AddItem(std::string text, AnyValue data = {});

    // The text that it shows. Set by code it raises nothing.
    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    // Of the item with this text; none is a normal answer.
    const AnyValue& Data() const;
    // The player has chosen.
    Event<ChoiceList&> Chosen;

    bool IsOpen() const { return _home != nullptr; }
    void Open();
    void Close();

protected:
    void OnCreated() override;

private:
    void OnDisabled() override { Close(); }
    void OnClick() override;
    void OnSelect(bool selected) override;
    void KeepOnScreen();
    void FillRow(SceneObject& row, int number, int item);
    void Choose(SceneObject& row);

    struct Item {
        std::string Text;
        AnyValue Data;
    };
    Ref<Label> _label;
    Ref<SceneObject> _list; // a panel, hidden until it unfolds
    Ref<RowList> _rows;
    Ref<Widget> _back; // grows with the number of rows, from its upper edge
    int _rowsInView = 5;
    std::vector<Item> _items;
    std::string _text;
    Ref<SceneObject> _home; // where the list belongs, while it is open
    Vector3 _place; // there
    int _backMargin = -1;
};
