#pragma once
#include "social/MailBoxManager.h"

class Label;
class UserPhotoLoader;

// Somebody with whom the player has a conversation; a tap shows it.
class messageUser : public Component {
public:
    static void Describe(ComponentInfo& info);

    void setMessageUserInfo(const MailBoxManager::User& user, bool isSelected);
    void onUserClick();

private:
    void OnCreated() override;

    uint64_t _uniqueID = 0;
    Ref<Label> _name, _messageCount;
    Ref<SceneObject> _messageCountObj;
    Ref<UserPhotoLoader> _pic;
};
