/*
 * Disables a button and puts a badge on it until the player reaches a level. Each change of the
 * user data runs the check again, and _locker, the badge, also serves as the sign that the button
 * is already locked.
 */
#include "client/player/ButtonLockerByLevel.h"

#include "base/resource/ResourceLoader.h"
#include "client/player/MyUserData.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"

void ButtonLockerByLevel::Describe(ComponentInfo& info) { info.Field("level", &ButtonLockerByLevel::_level); }

void ButtonLockerByLevel::OnCreated()
{
    MyUserData::Instance()->onUpdateUserData.Add(this, &ButtonLockerByLevel::OnUpdateUserData);
    OnUpdateUserData();
}

void ButtonLockerByLevel::OnStarted()
{
    // Tells the state once more for listeners that weren't there yet in OnCreated.
    if (onChanged)
        onChanged(Object().GetComponent<Button>()->IsEnabled());
}

void ButtonLockerByLevel::OnUpdateUserData()
{
    const bool isUnlocked = MyUserData::Instance()->level() >= _level;
    // Still locked: a second badge would otherwise be added at each update.
    if (!isUnlocked && _locker)
        return;
    if (isUnlocked && _locker)
        _locker->Destroy();
    _locker = nullptr;
    if (!isUnlocked)
        Lock();
    Object().GetComponent<Button>()->SetEnabled(isUnlocked);
    if (onChanged)
        onChanged(isUnlocked);
}

void ButtonLockerByLevel::Lock()
{
    const auto badge = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/common", "button_locker");
    // The button is disabled all the same; with _locker empty, the next update tries again.
    if (!badge)
        return;
    _locker = &badge->Instantiate(&Object());
    _locker->SetName("__locker__");
    if (Label* label = _locker->Find<Label>("Label"))
        label->SetText("Lv." + std::to_string(_level));
}
