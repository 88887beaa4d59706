#pragma once
#include <string>
#include <utility>
#include <vector>

// The machine, as reports describe it. Its screen is described by ScreenInfo.
struct DeviceInfo {
    std::string System; // name and version
    std::string Platform; // as "Linux"
    std::string Model;
    int SystemMemory = 0, GraphicsMemory = 0; // MB
    int MaxTextureSize = 0; // pixels along a side
    int ProcessorCount = 0;
    std::string GraphicsName, GraphicsVendor, GraphicsVersion;

    // The graphics' part needs the window's drawing context; without one it is a plausible guess.
    static DeviceInfo Read();

    // What a bug report lists of model, graphics, abilities and sensors: names and values, in its order.
    std::vector<std::pair<std::string, std::string>> List() const;
};
