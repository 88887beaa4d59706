#pragma once
#include "social/mailbox/messageList.h"

// A message as a bubble: the player's own at the right, the other one's at the left.
class message : public Component {
public:
    static void Describe(ComponentInfo&) { }

    void SetMessage(const messageList::messageSlotData& data);

private:
    void OnCreated() override;

    Ref<SceneObject> _myMessage, _friendMessage;
};
