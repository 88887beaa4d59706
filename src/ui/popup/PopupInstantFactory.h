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
        PopupType (*Type)(); // by its record
        const char *Folder, *Asset;
    };
    // None when the type has no object file.
    static const Template* Find(PopupType popupType);
};
