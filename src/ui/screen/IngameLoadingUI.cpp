/*
 * Shows the spinner while a list of waiting objects has entries. Requests add an entry and
 * finishing takes one out; Init must come first, because it creates the overlay that they switch.
 */
#include "ui/screen/IngameLoadingUI.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "ui/UIManager.h"

void IngameLoadingUI::Init(SceneObject& parent)
{
    _ingameLoadingObj = &UIManager::AddOverlay(parent, "base/object/common", "ingameloading");
    _ingameLoadingObj->SetActive(false);
}

void IngameLoadingUI::RequestIngameLoading(const Ref<SceneObject>& gameObj)
{
    _ingameLoadingObj->SetActive(true);
    _requests.push_back(gameObj);
}

void IngameLoadingUI::OnFrame()
{
    // A Ref whose object is destroyed equals null, so its requests can't keep the spinner up.
    if (std::erase(_requests, nullptr) > 0 && _requests.empty())
        _ingameLoadingObj->SetActive(false);
}

void IngameLoadingUI::FinishIngameLoading(const Ref<SceneObject>& gameObj)
{
    const auto first = std::find(_requests.begin(), _requests.end(), gameObj);
    if (first != _requests.end())
        _requests.erase(first);
    if (_requests.empty())
        _ingameLoadingObj->SetActive(false);
}
