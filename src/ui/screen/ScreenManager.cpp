/*
 * Polls the screen's size each frame and tells observers when it differs from the last one seen.
 * IsTablet and IsHD judge that remembered size, while width and height ask the screen directly.
 */
#include "ui/screen/ScreenManager.h"

#include <cmath>

#include "engine/core/ComponentInfo.h"
#include "engine/view/ScreenInfo.h"

template class SingletonComponent<ScreenManager>;

static constexpr float kWidestTablet = 1.4f, kSmallestHD = 8; // width through height; inches

void ScreenManager::Describe(ComponentInfo& info)
{
    info.Field("_baseMobileScreenSize", &ScreenManager::_baseMobileScreenSize);
    info.Field("_baseTabletScreenSize", &ScreenManager::_baseTabletScreenSize);
}

void ScreenManager::OnCreated()
{
    SingletonComponent::OnCreated();
    // Passed through the setters to derive the ratios from the sizes; a height must not be 0.
    SetBaseMobileScreenSize(_baseMobileScreenSize);
    SetBaseTabletScreenSize(_baseTabletScreenSize);
}

void ScreenManager::SetBaseMobileScreenSize(Vector2 size)
{
    _baseMobileScreenSize = size;
    baseMobileScreenRatio = size.X / size.Y;
}

void ScreenManager::SetBaseTabletScreenSize(Vector2 size)
{
    _baseTabletScreenSize = size;
    baseTabletScreenRatio = size.X / size.Y;
}

void ScreenManager::SetBaseMobileScreenSize() { _baseMobileScreenSize = ScreenInfo::Size(); }
void ScreenManager::SetBaseTabletScreenSize() { _baseTabletScreenSize = ScreenInfo::Size(); }

int ScreenManager::width() const { return ScreenInfo::Width(); }
int ScreenManager::height() const { return ScreenInfo::Height(); }

void ScreenManager::OnFrame()
{
    if (width() == _width && height() == _height)
        return;
    // Stored before the event, so that observers who ask IsTablet get the answer for the new size.
    _width = width();
    _height = height();
    _onScreenResize(ScreenInfo::Size());
}

// 1024 by 768 gives 1.33, a tablet; 1136 by 640 gives 1.78, a phone.
bool ScreenManager::IsTablet() const { return _height > 0 && float(_width) / float(_height) <= kWidestTablet; }

bool ScreenManager::IsHD() const
{
    // 2048 by 1536 pixels have a diagonal of 2560; at 256 dots per inch that is 10 inches, so
    // true.
    return _width > 0 && std::hypot(float(_width), float(_height)) / ScreenInfo::DotsPerInch() >= kSmallestHD;
}

void ScreenManager::AddScreenResizeEventObserver(const Observer& onScreenResize)
{
    _onScreenResize.Add(onScreenResize);
    onScreenResize(ScreenInfo::Size());
}
