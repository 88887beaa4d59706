/*
 * Turns the untyped data of an opening into the record that the pop-up's own OnOpen takes; the
 * second value is ignored.
 */
#pragma once
#include "ui/popup/IPopup.h"

// A pop-up that opens with one kind of record.
template <class Record> class PopupOf : public IPopup {
public:
    using Data = Record;
    virtual void OnOpen(const Record& data) = 0;

    void OnOpen(const AnyValue& data, const AnyValue&) override { OnOpen(RecordIn<Record>(data)); }

protected:
    template <class T> const T& RecordIn(const AnyValue& data) const
    {
        // Empty data or a record of another type throws, which OpenPopupConcretely answers by
        // closing the pop-up.
        if (const T* const record = data.Get<T>())
            return *record;
        ThrowWithoutRecord();
    }
};
