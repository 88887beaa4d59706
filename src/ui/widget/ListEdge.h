#pragma once
#include "engine/core/Component.h"

class ScrollArea;

// The soft lower edge of the list beside it, which fades away as the last line comes up.
class ListEdge : public Component {
public:
    static void Describe(ComponentInfo&) { }

private:
    void OnFrame() override;

    Ref<ScrollArea> _list;
};
