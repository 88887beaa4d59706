#pragma once
#include "engine/core/Component.h"

// Shows on the badge of a table's mail button how many new messages and presents there are. Who wants to be a friend is
// answered in the main menu.
class MailBadge : public Component {
public:
    static void Describe(ComponentInfo&) { }

private:
    void OnCreated() override;
    void Refresh();
};
