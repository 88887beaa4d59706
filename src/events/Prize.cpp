/*
 * Draws a prize's picture with a margin, and its backdrop over the whole box.
 */
#include "events/Prize.h"

#include "engine/view/Sprite.h"
#include "ui/widget/ItemPicture.h"

static constexpr float kBox = 65, kMargin = 5;

void Prize::Show(Sprite& icon, uint32_t item)
{
    ShowItem(icon, item, kBox, kMargin);
    ShowItemBack(*icon.FindPart<Sprite>("iconback"), item, kBox);
}
