/*
 * Packs a colour into four bytes, red lowest and alpha highest, the colour parts already
 * multiplied by the clamped alpha.
 */
#include "engine/view/Brush.h"

uint32_t Brush::Tint(Colour colour) const
{
    const float alpha = std::clamp(colour.A * Alpha, 0.0f, 1.0f);
    const auto part = [&](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * alpha * 255 + 0.5f); };
    return part(colour.R) | part(colour.G) << 8 | part(colour.B) << 16 | uint32_t(alpha * 255 + 0.5f) << 24;
}
