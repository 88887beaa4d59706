#pragma once
#include "profile/IProfilePage.h"

// The way to the player's starting hands, for ring games and for tournaments. Of others nothing is shown.
class ProfilePageRangeGuide : public IProfilePage {
public:
    static void Describe(ComponentInfo& info);

    void Init(IProfilePopup* profilePopup) override;
    Routine LoadPageData() override;

    void OnRing();
    void OnSitNGo();
    void OnOpenMyRangeGuide();

private:
    Ref<SceneObject> _contents, _notice;
};
