#pragma once
#include <optional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

// What is different about its object on a tablet, whose screen is narrower: where it stands, how large it is, how much
// a panel shows, another sprite, or that it isn't there.
//
//   <object name="close" at="480p -48p"><OnTablet at="358p -48p"/></object>
class OnTablet : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnCreated() override;

    void SetPlace(Vector3 place) { _place = place; }
    void SetWidth(int width) { _width = width; }
    void SetHeight(int height) { _height = height; }
    void SetClipRegion(Vector4 region) { _clipRegion = region; }

    std::optional<Vector3> _place;
    std::optional<int> _width, _height;
    std::optional<Vector4> _clipRegion;
    std::string _sprite;
    bool _isHidden = false;
};
