#pragma once
#include <functional>

#include "engine/core/Component.h"

// Locks the button on its object, under a badge, until the player has reached a level.
class ButtonLockerByLevel : public Component {
public:
    static void Describe(ComponentInfo& info);

    std::function<void(bool isUnlocked)> onChanged;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnUpdateUserData();
    void Lock();

    int _level = 0;
    Ref<SceneObject> _locker; // while it is locked
};
