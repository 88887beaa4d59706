#pragma once
#include <utility>

#include "engine/core/AnyValue.h"

enum class PopupType : int;

// The pop-up that opens with such a record: PopupInstantFactory.cpp lists them.
template <class Record> PopupType PopupTypeOf();

// What a pop-up opens with: a record of its own. Those of all pop-ups lie in data/; any of them may stand where one is
// taken.
struct PopupRecord {
    template <class T>
    PopupRecord(T record)
        : Popup(PopupTypeOf<T>())
        , Data(std::move(record))
    {
    }

    PopupType Popup;
    AnyValue Data;
};
