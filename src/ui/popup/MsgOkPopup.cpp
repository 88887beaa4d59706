/*
 * Shows a text with one button, in a box that grows when the text is long. OnInit keeps the label
 * and the height it was drawn with; an opening then sets the text, fits the box, stores the
 * callback and shows or hides the picture. OnOK asks to close, and OnClose runs the callback.
 */
#include "ui/popup/MsgOkPopup.h"

#include <algorithm>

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

static constexpr int kMostText = 400; // interface units that the screen has room for

void MsgOkPopup::OnInit()
{
    _message = FindPart<Label>("msg");
    _textHeight = _message->Height();
}

void MsgOkPopup::OnOpen(const MsgOkPopupData& data)
{
    // The text goes in before MakeRoom, which measures it.
    _message->SetText(data.Text);
    MakeRoom();
    OnEvent = data.OnClosed;
    ShowArrived(data.Arrived);
}

// A server's notice may be long. The box grows with it, up and down.
void MsgOkPopup::MakeRoom()
{
    // The height left by the last opening, so what follows moves by the difference between the
    // two. Drawn at 100, a text of 160 gives more = 60: the frame grows by 60 and goes up 30, OK
    // goes down 30. A short text next time gives -60 and takes it all back.
    const int before = _message->Height();
    _message->SetHeight(kMostText);
    // std::clamp needs its lower bound no greater than its upper, so the label may not be drawn
    // taller than kMostText.
    const int height = std::clamp(int(_message->PrintedSize().Y), _textHeight, kMostText);
    _message->SetHeight(height);
    const int more = height - before;
    for (const char* const part : { "frame", "frame/shadow" }) {
        Sprite& sprite = *FindPart<Sprite>(part);
        sprite.SetHeight(sprite.Height() + more);
    }
    const auto move = [&](const char* part, float way) {
        SceneObject& object = *FindPart(part);
        object.SetLocalPosition(object.LocalPosition() + Vector3 { 0, way, 0 });
    };
    move("frame", float(more) / 2);
    move("arrived", float(more) / 2);
    move("ok", float(-more) / 2);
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
