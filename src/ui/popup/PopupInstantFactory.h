#pragma once
#include "engine/core/Routine.h"

class SceneObject;
enum class PopupType : int;

// Makes pop-ups from their object files.
class PopupInstantFactory {
public:
    // Gives the new object, inactive and with its IPopup initialised; none when there is no such file.
    static RoutineOf<Ref<SceneObject>> Instantiate(PopupType popupType);

    struct Template {
        PopupType Type;
        PopupType (*OfRecord)(); // the same, for those who know its record alone
        const char *Folder, *Asset;
        bool IsNotice = false; // comes over what the player is doing, and must not take his touch
    };
    // None when the type has no object file.
    static const Template* Find(PopupType popupType);
    static bool IsNotice(PopupType popupType)
    {
        const Template* const file = Find(popupType);
        return file && file->IsNotice;
    }
};
