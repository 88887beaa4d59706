/*
 * Collects a description of the machine from uname, SDL, a file of the Linux kernel and the
 * current OpenGL context, and lays it out as pairs of name and value. Read fills the struct; List
 * formats its fields among fixed answers and asks uname again for the processor type. What can't
 * be found out gets a default or stays empty, so a report can be made without a window.
 */
#include "engine/device/DeviceInfo.h"

#include <SDL.h>
#include <SDL_opengles2.h>
#include <fstream>
#include <sys/utsname.h>

#include "engine/basics/Text.h"

// A file that is missing or can't be opened leaves the string empty, just as a blank line does
// after trimming, and both give "PC".
static std::string ReadModel()
{
    std::string model;
    std::getline(std::ifstream("/sys/class/dmi/id/product_name"), model);
    model = Trim(model);
    return model.empty() ? "PC" : model;
}

static void ReadGraphics(DeviceInfo& info)
{
    info.GraphicsMemory = 1024; // nothing tells it
    info.MaxTextureSize = 4096;
    // OpenGL answers only with a current context. Without one the names stay empty and the two
    // numbers above stand.
    if (!SDL_GL_GetCurrentContext())
        return;
    // The header lends only the functions' types; their addresses come from SDL at run time, so
    // nothing here needs linking against an OpenGL library.
    const auto getString = decltype(&glGetString)(SDL_GL_GetProcAddress("glGetString"));
    const auto getInteger = decltype(&glGetIntegerv)(SDL_GL_GetProcAddress("glGetIntegerv"));
    if (!getString || !getInteger)
        return;
    const auto text = [&](GLenum name) {
        // glGetString returns null on an error, and a std::string can't be built from null.
        const auto* const value = reinterpret_cast<const char*>(getString(name));
        return std::string(value ? value : "");
    };
    info.GraphicsName = text(GL_RENDERER);
    info.GraphicsVendor = text(GL_VENDOR);
    info.GraphicsVersion = text(GL_VERSION);
    getInteger(GL_MAX_TEXTURE_SIZE, &info.MaxTextureSize);
}

DeviceInfo DeviceInfo::Read()
{
    DeviceInfo info;
    // Zeroed, so that a failing uname leaves empty strings: System is then a single space.
    utsname system {};
    uname(&system);
    info.System = std::string(system.sysname) + " " + system.release;
    info.Platform = SDL_GetPlatform();
    info.Model = ReadModel();
    info.SystemMemory = SDL_GetSystemRAM();
    info.ProcessorCount = SDL_GetCPUCount();
    ReadGraphics(info);
    return info;
}

// A vector of pairs, unlike a map, keeps the entries in the order written here. Numbers become
// text, so a MaxTextureSize of 4096 is listed as "4096".
std::vector<std::pair<std::string, std::string>> DeviceInfo::List() const
{
    utsname system {};
    uname(&system);
    return {
        { "deviceModel", Model },
        { "deviceName", "" }, // may hold the player's own name
        { "deviceType", "Desktop" },
        { "deviceUniqueIdentifier", "" },
        { "graphicsDeviceID", "0" },
        { "graphicsDeviceName", GraphicsName },
        { "graphicsDeviceVendor", GraphicsVendor },
        { "graphicsDeviceVendorID", "0" },
        { "graphicsDeviceVersion", GraphicsVersion },
        { "graphicsMemorySize", std::to_string(GraphicsMemory) },
        { "graphicsPixelFillrate", "-1" },
        { "graphicsShaderLevel", "20" },
        { "maxTextureSize", std::to_string(MaxTextureSize) },
        { "npotSupport", "Restricted" },
        { "supports3DTextures", "False" },
        { "supportedRenderTargetCount", "1" },
        { "supportsComputeShaders", "False" },
        { "supportsImageEffects", "True" },
        { "supportsInstancing", "False" },
        { "supportsLocationService", "False" },
        { "supportsRenderTextures", "True" },
        { "supportsRenderToCubemap", "True" },
        { "supportsShadows", "False" },
        { "supportsSparseTextures", "False" },
        { "supportsStencil", "1" },
        { "supportsVertexPrograms", "True" },
        { "processorCount", std::to_string(ProcessorCount) },
        { "processorType", system.machine },
        { "supportsVibration", "False" },
        { "supportsAccelerometer", "False" },
        { "supportsGyroscope", "False" },
        { "systemMemorySize", std::to_string(SystemMemory) },
    };
}
