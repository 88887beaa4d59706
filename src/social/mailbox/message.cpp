/*
 * Shows one message in one of two bubbles, sized to a text that messageList has already wrapped
 * and measured.
 */
#include "social/mailbox/message.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"

static constexpr int kMargin = 10; // between the bubble's edge and its text

void message::OnCreated()
{
    _myMessage = FindPart("sendmessage");
    _friendMessage = FindPart("receivemessage");
}

void message::SetMessage(const messageList::messageSlotData& data)
{
    _myMessage->SetActive(data.isMyMessage);
    _friendMessage->SetActive(!data.isMyMessage);
    SceneObject& bubble = data.isMyMessage ? *_myMessage : *_friendMessage;
    Sprite& sprite = *bubble.GetComponent<Sprite>();
    // A margin on both sides: a text of 200 by 30 gets a bubble of 220 by 50.
    sprite.SetSize(data.labelWidth + 2 * kMargin, data.labelHeight + 2 * kMargin);
    Label& label = *bubble.FindPart<Label>("text");
    label.SetSize(data.labelWidth, data.labelHeight);
    label.SetText(data.messageText);
    // Read after SetSize, since the corners depend on the bubble's size.
    const Vector3 corner = sprite.LocalCorners()[1];
    label.Object().SetLocalPosition({ corner.X + kMargin, corner.Y - kMargin });
}
