#pragma once
#include <vector>

#include "engine/core/Component.h"

// The small spinner over everything, while somebody waits for something.
class IngameLoadingUI : public Component {
public:
    void Init(SceneObject& parent);
    // Whoever asks twice finishes twice. The requests of an object end with it.
    void RequestIngameLoading(const Ref<SceneObject>& gameObj);
    void FinishIngameLoading(const Ref<SceneObject>& gameObj);

private:
    void OnFrame() override;

    Ref<SceneObject> _ingameLoadingObj;
    std::vector<Ref<SceneObject>> _requests;
};
