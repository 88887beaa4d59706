#pragma once
#include <atomic>

#include "engine/view/GpuTexture.h"
#include "engine/view/SideContext.h"
#include "engine/view/Texture.h"

// What other threads make of a picture for the painter.
struct Texture::Packed {
    std::atomic<bool> IsReady = false;

    // Once it is ready:
    int Width = 0;
    std::vector<PixelRows> Levels; // until they are on the GPU
    uint32_t Handle = 0;

    ~Packed() { GpuTexture::Forget(Handle); }

    void Take(std::vector<PixelRows> levels)
    {
        Width = levels[0].Width;
        Levels = std::move(levels);
        SideContext::Do([this] { TakeToGpu(); });
        IsReady = true;
        IsReady.notify_all();
    }
    void TakeToGpu() { Handle = GpuTexture::Make(std::exchange(Levels, {})); }
};
