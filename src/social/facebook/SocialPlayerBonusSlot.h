#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/social/SocialResult.h"

class Button;
class Label;
class Picture;
class Tween;

// A post of the game's page with its picture, to be shared.
class SocialPlayerBonusSlot : public Component {
public:
    static void Describe(ComponentInfo& info);

    void ShowBar(bool show);
    void OpenSlot(const std::string& nodeId);
    void OnShare();

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnPostRead(const SocialResult& result);
    void OnShared(const std::string& nodeId, const SocialResult& result);
    // From a post's text: its first line names it.
    void TakeNameFrom(const std::string& message);
    Routine ReloadPicture(std::string url);

    std::string _nodeId; // the post shown
    std::string _linkUrl, _linkPictureUrl, _linkName, _linkDescription; // to be shared
    Ref<Picture> _pictureUI;
    Ref<Label> _messageUI;
    Ref<Button> _share;
    std::vector<Ref<Tween>> _openEffects;
    Ref<SceneObject> _main, _mainLoading, _picLoading, _bar;
};
