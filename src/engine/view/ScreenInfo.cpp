/*
 * Holds the screen's measures for the whole app and reports a size only when it differs.
 */
#include "engine/view/ScreenInfo.h"

#include "engine/core/App.h"

int ScreenInfo::s_width = 1280, ScreenInfo::s_height = 720;
float ScreenInfo::s_dotsPerInch = 0;
bool ScreenInfo::s_fullScreen = false;

void ScreenInfo::SetSize(int width, int height)
{
    // Keeps Aspect from dividing by zero.
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == s_width && height == s_height)
        return;
    s_width = width;
    s_height = height;
    App::Changed();
}
