/*
 * Writes both versions with a slash between them, as 1.2 / 7, and does nothing without the label's
 * object.
 */
#include "app/VersionLabel.h"

#include "base/scene/ApplicationManager.h"
#include "engine/view/Label.h"

void ShowVersion(const std::string& bundleVersion)
{
    if (const SceneObject* const version = App::Get().FindObject("/Loading/UI Root/version"))
        version->GetComponent<Label>()->SetText(ApplicationManager::Instance()->gameVersion + " / " + bundleVersion);
}
