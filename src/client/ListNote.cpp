/*
 * Switches a list's note between its own text and the one for a failed load, and shows it only for
 * an empty list.
 */
#include "client/ListNote.h"

#include "data/texts/TextId.h"
#include "engine/core/SceneObject.h"
#include "ui/screen/LocalizingUILabel.h"

void ListNote::Show(bool isEmpty, const ListLoad& load)
{
    if (!_text) {
        _text = Object().GetComponentBelow<LocalizingUILabel>(true);
        // Must be read before the first SetIdx, which would overwrite it.
        _whyEmpty = _text->Idx();
    }
    const int32_t why = load.HasFailed() ? int32_t(TextId::ListNotLoaded) : _whyEmpty;
    if (_text->Idx() != why)
        _text->SetIdx(why);
    Object().SetActive(isEmpty && (load.HasFailed() || !load.IsAsked()));
}
