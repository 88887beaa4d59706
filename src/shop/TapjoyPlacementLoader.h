#pragma once
#include "shop/TapjoyManager.h"

// Shows an advert as soon as there is one, with the music silent meanwhile.
class TapjoyPlacementLoader : public SingletonComponent<TapjoyPlacementLoader> {
public:
    static void Describe(ComponentInfo& info);
    using LoadingState = TapjoyManager::LoadingState;

    // Tells once how it ended: Succeeded when the advert begins, not when it is over.
    void Show(std::string placementName, Delegate<LoadingState> onResult);
    // Shows none that is still loading, and tells nobody. It is kept for the next time.
    void Cancel() { StopAllRoutines(); }

private:
    void OnCreated() override;
    Routine ShowAsync(std::string placementName, Delegate<LoadingState> onResult);
    void OnShowed();
    void OnDismissed();

    float showTimeout = 20; // seconds
};
