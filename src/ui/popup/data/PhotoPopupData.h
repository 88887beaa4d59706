#pragma once
#include "engine/view/Texture.h"
#include "ui/popup/PopupType.h"

// The player's own photo, to be changed.
struct EditPhotoPopupData {
    static constexpr PopupType Popup = PopupType::EditPhoto;
    Asset<Texture> Photo {}; // as it is now
};

// Another player's.
struct ViewPhotoPopupData {
    static constexpr PopupType Popup = PopupType::ViewPhoto;
    Asset<Texture> Photo {};
};
