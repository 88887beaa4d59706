#pragma once
#include <set>

#include "base/shared/SingletonComponent.h"

enum class TextId : int32_t;

// Tells the player what has happened while he was away, once he is logged in and no scene changes: both close all
// messages. He reads one after the other.
class WhenBack : public SingletonComponent<WhenBack> {
public:
    static void Tell(TextId text) { Instance()->_untold.insert(text); }

private:
    void OnCreated() override;
    void OnFrame() override;

    std::set<TextId> _untold;
};
extern template class SingletonComponent<WhenBack>;
