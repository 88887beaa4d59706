#pragma once
#include "engine/core/Component.h"

// Shows on a button's badge how much new mail there is.
class MailBadge : public Component {
public:
    static void Describe(ComponentInfo&) { }

private:
    void OnCreated() override;
    void Refresh();
};
