#pragma once
#include "base/plugin/INativePluginEventHandler.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PhotoPopupData.h"

class Picture;

// The player's own photo: he chooses another one, or takes one with the camera.
class EditPhotoPopup : public PopupOf<EditPhotoPopupData>, public INativePluginEventHandler {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const EditPhotoPopupData& data) override;
    void OnClose() override;

    void OnOpenLibrary() { OpenPicker(false); }
    void OnTakeCamera() { OpenPicker(true); }
    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) override;

private:
    void OpenPicker(bool takeCamera);
    void ShowProgress(bool isInProgress);
    Routine LoadFromDeviceAndApplyPhoto(std::string path);
    Routine Upload(std::string png);
    void OnAnswer(bool isAccepted);

    Asset<Texture> _photo, _newPhoto; // the player's, and the one that is to take its place
    Ref<Picture> _selectPhoto;
    RoutineHandle _job;
};
