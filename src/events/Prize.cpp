#include "events/Prize.h"

#include "data/GameScript.h"
#include "data/tables/ItemScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/view/Sprite.h"
#include "ui/widget/ItemPicture.h"

static constexpr float kBox = 65, kMargin = 5;

std::string Prize::Name(uint32_t item)
{
    return LanguageManager::Instance()->itemTable()->GetName(GameScript::itemData->GetNameIdx(item));
}

void Prize::Show(Sprite& icon, uint32_t item)
{
    ShowItem(icon, item, kBox, kMargin);
    ShowItemBack(*icon.FindPart<Sprite>("iconback"), item, kBox);
}
