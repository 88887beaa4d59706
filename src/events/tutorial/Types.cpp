/*
 * Makes the tutorial's steps and screens known as component types; ITutorial, being abstract,
 * isn't among them.
 */
#include "events/tutorial/Types.h"

#include "engine/core/ComponentType.h"
#include "events/tutorial/TutorialFocusDialog.h"
#include "events/tutorial/TutorialFocusDialogScreen.h"

void RegisterTutorial(Types& types)
{
    types.Add<TutorialDialog>();
    types.Add<TutorialFocusDialog>();
    types.Add<TutorialDialogScreen>();
    types.Add<TutorialFocusDialogScreen>();
}
