#pragma once
#include "engine/core/Maths.h"

// The screen that the app draws on, as it is now. Whoever owns the window keeps it current.
class ScreenInfo {
public:
    static int Width() { return s_width; } // pixels
    static int Height() { return s_height; }
    static Vector2 Size() { return { float(s_width), float(s_height) }; }
    static float Aspect() { return float(s_width) / float(s_height); }
    static float DotsPerInch() { return s_dotsPerInch; } // 0 when unknown
    static bool IsFullScreen() { return s_fullScreen; }

    static void SetSize(int width, int height);
    static void SetDotsPerInch(float dots) { s_dotsPerInch = dots; }
    static void SetFullScreen(bool full) { s_fullScreen = full; }

private:
    static int s_width, s_height;
    static float s_dotsPerInch;
    static bool s_fullScreen;
};
