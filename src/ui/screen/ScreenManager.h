#pragma once
#include "base/shared/SingletonComponent.h"
#include "engine/core/Maths.h"

// Knows the screen's size and kind, and tells when it changes. A phone or a tablet layout is chosen by it.
class ScreenManager : public SingletonComponent<ScreenManager> {
public:
    static void Describe(ComponentInfo& info);
    using Observer = Delegate<Vector2>; // the new size in pixels

    int width() const;
    int height() const;
    // As of the last frame's look; a phone before the first.
    bool IsTablet() const;
    bool IsHD() const; // at least 8 inches from corner to corner

    // Width through height, of the screen that layouts were made for.
    float baseScreenRatio() const { return IsTablet() ? baseTabletScreenRatio : baseMobileScreenRatio; }
    float baseMobileScreenRatio = 0, baseTabletScreenRatio = 0;
    Vector2 baseMobileScreenSize() const { return _baseMobileScreenSize; }
    Vector2 baseTabletScreenSize() const { return _baseTabletScreenSize; }
    void SetBaseMobileScreenSize(Vector2 size);
    void SetBaseTabletScreenSize(Vector2 size);
    // The screen as it is now. The ratios stay.
    void SetBaseMobileScreenSize();
    void SetBaseTabletScreenSize();

    // Told at once, too.
    void AddScreenResizeEventObserver(const Observer& onScreenResize);
    void RemoveScreenResizeEventObserver(const Observer& onScreenResize) { _onScreenResize.Remove(onScreenResize); }

private:
    void OnCreated() override;
    void OnFrame() override;

    Vector2 _baseMobileScreenSize { 1136, 640 }, _baseTabletScreenSize { 1024, 768 };
    int _width = 0, _height = 0;
    Event<Vector2> _onScreenResize;
};
extern template class SingletonComponent<ScreenManager>;
