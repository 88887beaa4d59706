#pragma once
#include <type_traits>
#include <utility>

#include "engine/core/AnyValue.h"
#include "ui/popup/PopupType.h"

// What a pop-up opens with: a record of its own, which names it. Those of all pop-ups lie in data/; any of them may
// stand where one is taken.
struct PopupRecord {
    template <class T>
    requires std::is_same_v<decltype(T::Popup), const PopupType> PopupRecord(T record)
        : Popup(T::Popup)
        , Data(std::move(record))
    {
    }

    PopupType Popup;
    AnyValue Data;
};
