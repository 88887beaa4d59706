#pragma once
#include "base/plugin/INativePluginEventHandler.h"
#include "base/scene/IScene.h"

class DLCDownloader;

// Brings the content up to date: fetches the list and what has changed, with progress on the loading screen. The game
// data isn't open yet, so it talks to the player in native alerts.
class PatchScene : public IScene, public INativePluginEventHandler {
public:
    enum class PatchState { kPatch, kSucceeded, kFailed };

    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;

    // Begins already now with what needs neither the player nor the screen.
    static void BeginAhead();

    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& eventData) override;

private:
    Routine LoadResources();
    Routine Patch();
    void CleanOldCache();
    bool IsCompatible(const std::string& listVersion);
    bool PrepareDownloader();
    void OnPatchProgress(DLCDownloader* downloader);
    void OnResult(DLCDownloader* downloader); // none when there was nothing to download with

    int32_t _hDownloader = -1; // -1 for none
    PatchState _isSuccessPatch = PatchState::kPatch;
    bool _hasStartFailed = false; // with this content, after the patch
};
