#pragma once
#include <atomic>

#include "engine/view/ChipTexture.h"
#include "engine/view/SideContext.h"
#include "engine/view/Texture.h"

// What other threads make of a picture for the painter.
struct Texture::Packed {
    std::atomic<bool> IsReady = false;

    // Once it is ready:
    int Width = 0;
    std::vector<PixelRows> Levels; // until they are on the chip
    uint32_t Handle = 0;

    ~Packed() { ChipTexture::Forget(Handle); }

    void Take(std::vector<PixelRows> levels)
    {
        Width = levels[0].Width;
        Levels = std::move(levels);
        SideContext::Do([this] { TakeToChip(); });
        IsReady = true;
        IsReady.notify_all();
    }
    void TakeToChip() { Handle = ChipTexture::Make(std::exchange(Levels, {})); }
};
