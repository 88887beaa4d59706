#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/AwardPopupData.h"

class Particles;
class Picture;
class Tween;
class TweenTrigger;

// Slides in from the upper edge when the player has reached something, and leaves by itself. It neither darkens the
// screen nor takes touches beside it. A tap leads to the reward.
class AchievementNoticePopup : public PopupOf<AchievementNoticePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const AchievementNoticePopupData& data) override;
    Routine BeginOpen() override;
    Routine BeginClose() override;

    void OnOpenAchievementPopup();
    void OnFinishedCompleteStamp(); // it has come down

protected:
    void OnFrame() override;

private:
    Routine ProcClose(float seconds);

    Ref<SceneObject> _plate;
    Ref<Tween> _tweenPos;
    Ref<TweenTrigger> _completedPlayTween;
    Ref<Particles> _completedParticle;
    Ref<Picture> _highlightTex;
    float _highlightPosFactor = 0;
};
