/*
 * At creation asks the shared callback, and only if that is set and agrees gives the variant font
 * to the labels below that have no bitmap font.
 */
#include "ui/widget/UIPopupListVariantFont.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"

void UIPopupListVariantFont::Describe(ComponentInfo& info)
{
    ChoiceList::Describe(info);
    info.Field("variantFont", &UIPopupListVariantFont::variantFont);
}

void UIPopupListVariantFont::OnCreated()
{
    ChoiceList::OnCreated();
    if (!onCheckVariantCallback || !onCheckVariantCallback())
        return;
    for (Label* label : Object().GetComponentsBelow<Label>(true)) {
        if (!label->HasBitmapFont())
            label->SetFont(variantFont);
    }
}
