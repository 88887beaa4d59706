#pragma once
#include "engine/core/Component.h"

// A page of the friends' pop-up.
class IFriendPage : public Component {
public:
    virtual void OnShown() = 0; // now all of its parts are there
};
