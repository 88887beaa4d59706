#pragma once
#include "engine/core/Component.h"

// The maker's sign, shown before the loading screen.
class Logo : public Component {
public:
    // Fades out, then destroys its object.
    void DisappearLogo();

private:
    void OnCreated() override;
};
