#pragma once
#include "engine/view/Texture.h"

// The player's own photo, to be changed.
struct EditPhotoPopupData {
    Asset<Texture> Photo {}; // as it is now
};

// Another player's.
struct ViewPhotoPopupData {
    Asset<Texture> Photo {};
};
