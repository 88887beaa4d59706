#pragma once
#include <atomic>

#include "engine/view/Texture.h"

// A packed picture between its file and the graphics chip.
struct Texture::Packed {
    std::vector<PixelRows> Levels; // once it is ready
    std::atomic<bool> IsReady = false;

    // How far it has been taken to the chip.
    size_t Level = 0;
    int Row = 0;

    void Unpack(std::string_view file, bool withSmaller)
    {
        Levels = MakeLevels(DecodePicture(file), withSmaller);
        IsReady = true;
        IsReady.notify_all();
    }
};
