#pragma once
#include "engine/core/Component.h"

// The top of an interface: its height in interface units fills a view two world units high. What lies below it is
// laid out in interface units.
class UIRoot : public Component {
public:
    static void Describe(ComponentInfo& info);

    int Height() const { return _height; }
    void SetHeight(int height);
    // Which side of the screen layouts keep to.
    bool FitsWidth() const { return _fitsWidth; }
    bool FitsHeight() const { return _fitsHeight; }

private:
    void OnCreated() override { SetHeight(_height); }

    int _height = 640;
    bool _fitsWidth = false;
    bool _fitsHeight = true;
};
