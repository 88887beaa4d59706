/*
 * Switches a grid cell between its looks; sprite, text colour and checked flag change together in
 * Show, so they can't disagree.
 */
#include "table/guide/RangeGuideObj.h"

#include "engine/core/SceneObject.h"

void RangeGuideObj::Init(std::string caption, const Look& unchecked)
{
    _rangeSprite = Object().GetComponent<Sprite>();
    _rangeLabel = FindPart<Label>("Label");
    _unchecked = unchecked;
    _caption = std::move(caption);
    _rangeLabel->SetText(_caption);
    // Comes last, because it needs the sprite, the label and _unchecked.
    Uncheck();
}

void RangeGuideObj::Check(const Look& look) { Show(look, true); }

void RangeGuideObj::Show(const Look& look, bool isChecked)
{
    _rangeSprite->SetSprite(look.SpriteName);
    _rangeLabel->SetColour(look.TextColour);
    _isChecked = isChecked;
}
