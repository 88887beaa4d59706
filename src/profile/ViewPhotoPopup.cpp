/*
 * Puts the photo it is opened with into the part "currPhoto" through the parameter "_Photo"; OK
 * closes the popup with a click sound.
 */
#include "profile/ViewPhotoPopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Picture.h"
#include "ui/UIManager.h"

void ViewPhotoPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &ViewPhotoPopup::OnOK);
}

void ViewPhotoPopup::OnOpen(const ViewPhotoPopupData& data)
{
    FindPart<Picture>("currPhoto")->SetParameter("_Photo", data.Photo);
}

void ViewPhotoPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
