#include "ui/popup/MsgOkPopup.h"

#include "base/text/Util.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Particles.h"
#include "engine/view/Sprite.h"
#include "ui/UIManager.h"

void MsgOkPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &MsgOkPopup::OnOK);
}

void MsgOkPopup::OnInit() { _message = FindPart<Label>("msg"); }

void MsgOkPopup::OnOpen(const MsgOkPopupData& data)
{
    _message->SetText(data.Text);
    OnEvent = data.OnClosed;
    ShowArrived(data.Arrived);
}

void MsgOkPopup::ShowArrived(const AtlasSprite& picture) const
{
    SceneObject& arrived = *FindPart("arrived");
    bool isOther = false;
    const bool isShown = picture
        && Util::SetUISprite(arrived.FindPart<Sprite>("picture"),
            { "base/texture/game/item", picture.AtlasName, picture.SpriteName }, {}, isOther, true);
    arrived.SetActive(isShown);
    if (isShown)
        arrived.FindPart<Particles>("suits")->Play();
}

void MsgOkPopup::OnClose() { OnEvent(); }

void MsgOkPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
