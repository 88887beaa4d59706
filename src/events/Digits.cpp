/*
 * Shows a number by filling digit sprites from the left and hiding the rest: 42 puts 4 in count1,
 * 2 in count2, and switches count3 off.
 */
#include "events/Digits.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/view/Sprite.h"

void DrawDigits(SceneObject& group, int32_t number, const std::string& prefix)
{
    const std::string text = std::to_string(std::clamp(number, 0, 999));
    for (size_t i = 0; i < 3; ++i) {
        Sprite* const sprite = group.FindPart<Sprite>("count" + std::to_string(i + 1));
        sprite->Object().SetActive(i < text.size());
        if (i < text.size())
            sprite->SetSprite(prefix + text[i]);
    }
}
