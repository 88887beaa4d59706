#pragma once
#include "client/ListLoad.h"
#include "engine/core/Component.h"

class LocalizingUILabel;

// Stands where a list has no rows, and says why: there are none, as its text does, or they didn't load.
class ListNote : public Component {
public:
    void Show(bool isEmpty, const ListLoad& load);

private:
    Ref<LocalizingUILabel> _text;
    int32_t _whyEmpty = 0; // a text's number
};
