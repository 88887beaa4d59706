#pragma once
#include <cstdint>
#include <vector>

#include "engine/view/PictureFile.h"

// Pictures on the GPU. Making one needs a current context.
namespace GpuTexture {
// Without pixels it has to be filled before it is shown. A sharp one keeps its pixels apart when it is drawn larger.
uint32_t Make(int width, int height, const void* pixels, bool isSharp = false);
// With its smaller copies, where the GPU can have them.
uint32_t Make(const std::vector<PixelRows>& levels);

// It is no longer needed. From any thread, also after the context.
void Forget(uint32_t handle);
// What was forgotten goes.
void CleanUp();
// Comes before a new context: the last one took everything with it.
void Reset();
} // namespace GpuTexture
