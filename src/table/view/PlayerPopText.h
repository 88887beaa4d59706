#pragma once
#include <functional>
#include <map>
#include <string>

#include "base/shared/ObjectPool.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Label;
class TweenAlpha;
class TweenPosition;

// A few words that rise over a seat and fade.
class PlayerPopText : public Component {
public:
    // The way begins at a place in the world. A text that still rises begins anew.
    void Open(Vector3 from, Colour colour, const std::string& text, float duration);
    std::function<void()> onFaded;

private:
    void OnCreated() override;
    void OnRisen();

    Ref<Label> _label;
    Ref<TweenPosition> _rise;
    Ref<TweenAlpha> _fade;
};

// All of one table, one at a seat.
class PlayerPopTexts {
public:
    explicit PlayerPopTexts(SceneObject& parent);
    void Open(int32_t seat, Vector3 from, Colour colour, const std::string& text, float duration);

private:
    ObjectPool<Ref<PlayerPopText>> _pool;
    std::map<int32_t, Ref<PlayerPopText>> _rising; // by seat
};
