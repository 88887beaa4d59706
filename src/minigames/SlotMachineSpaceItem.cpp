/*
 * Keeps the small view on in both cases and adds the full panel, background and blinds only in
 * front.
 */
#include "minigames/SlotMachineSpaceItem.h"

#include "engine/core/SceneObject.h"

void SlotMachineSpaceItem::Show(bool isInFront)
{
    Object().FindPart("UI/miniUI")->SetActive(true);
    Object().FindPart("UI/miniUI/mini_back")->SetActive(!isInFront);
    for (const char* const part : { "UI/fullUI", "background", "blind_top", "blind_bottom" })
        Object().FindPart(part)->SetActive(isInFront);
}
