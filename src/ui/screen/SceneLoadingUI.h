#pragma once
#include <set>
#include <string>

#include "engine/core/Component.h"

class TweenAlpha;

// Darkens the whole screen while at least one scene change or table join is under way. Each has a name of its own:
//
//   co_await UIManager::Instance()->sceneLoadingUI()->BeginLoad("sceneload_menu");
class SceneLoadingUI : public Component {
public:
    static constexpr char kTableJoin[] = "play_holdem"; // from the request for a seat until its table stands

    void Init(SceneObject& parent);
    // They end when the screen is dark, or clear; at once when others wait, too.
    Routine BeginLoad(std::string loadId);
    Routine EndLoad(std::string loadId);
    bool IsLoading(const std::string& loadId) const { return _requesters.contains(loadId); }

private:
    Routine Darken(); // first the back, then what lies on it
    Routine Clear(); // the other way round
    Routine Fade(Routine fade);

    std::set<std::string> _requesters;
    Ref<TweenAlpha> _backAlphaEffect, _loadingAlphaEffect;
    RoutineHandle _fade; // the latest
};
