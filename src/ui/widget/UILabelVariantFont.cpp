#include "ui/widget/UILabelVariantFont.h"

#include "engine/core/ComponentInfo.h"

void UILabelVariantFont::Describe(ComponentInfo& info)
{
    Label::Describe(info);
    info.Field("variantFont", &UILabelVariantFont::variantFont);
}

void UILabelVariantFont::OnCreated()
{
    Label::OnCreated();
    if (onCheckVariantCallback && onCheckVariantCallback() && !HasBitmapFont())
        SetFont(variantFont);
}
