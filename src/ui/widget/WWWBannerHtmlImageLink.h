#pragma once
#include <optional>
#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/Rect.h"

class Picture;
class Texture;

// A banner from the web. Its info page names the picture's address in the first line and what a tap does in the second.
class WWWBannerHtmlImageLink : public Component {
public:
    static void Describe(ComponentInfo& info);

    // What a tap does; none until an info page was read.
    const std::optional<std::string>& UserData() const { return _userData; }
    Routine DownloadAndApply();

private:
    void OnStarted() override;
    void OnFrame() override;
    void Show(const Asset<Texture>& texture);

    std::string BannerInfoPageUrl; // a path alone lies on the maker's web server
    bool IsCanAutoRefresh = false;
    float AutoRefreshInterval = 1; // seconds between the starts of two downloads
    Ref<Picture> TargetTexture;
    Vector2 Dimension; // the picture's size
    Pivot _pivot = Pivot::Center;
    bool MakePixelPerfect = false; // in the downloaded picture's own size
    bool AutoResizeBoxCollider = false; // the touch box follows the picture's size

    std::optional<std::string> _userData;
    double _lastRefreshTime = 0; // real time
};
