#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/ObjectTemplate.h"

class Sprite;
class TweenPosition;
class TweenScale;
class TweenValue;

enum class ReelStateType {
    kNormalSpin, // fast
    kResultSpin, // slower, until the wanted row comes
    kResultEffectSpin, // stops with a kick
    kWinEffect,
    kStop,
};

// A column of symbols that runs downward, the lowest one becoming the highest again, until the row that the server
// named stands on the pay line.
class Reel : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Beside the others, at rest on a row of the strip. It starts and shows its win so many seconds after them.
    void Init(float x, int32_t row, float startDelay, float winDelay);
    void Spin(int32_t row, bool isWinning);
    ReelStateType ReelState() const { return _state; }
    // What stands on the pay line: a symbol's number, or none between two.
    std::string SymbolOnLine() const;

    // The ends of its motions.
    void SetResultSpin();
    void SetEffectResultSpin();
    void SetWinEffectFinish();

private:
    void OnFrame() override;
    void Roll(float way);
    void LiftLowest();
    void Stop();
    void PlaceSlots();
    int32_t Wrap(int32_t row) const { return row <= 0 ? row + _rowCount : row; }
    SceneObject& Slot(int place) const; // 0 is the lowest
    void ShowRow(SceneObject& slot, int32_t row);

    Asset<ObjectTemplate> _slotObject;
    int _slotCount = 4;
    std::vector<Ref<SceneObject>> _slots;
    Ref<TweenValue> _speed; // the share of the full speed while it starts
    Ref<TweenPosition> _kick;
    float _winDelay = 0;

    ReelStateType _state = ReelStateType::kStop;
    int _lowest = 0; // its index
    float _height = 0; // of the lowest slot
    int32_t _rowCount = 0;
    int32_t _lastRow = 0; // given to a slot
    int32_t _wantedRow = 0;
    float _stopOffset = 0;
    bool _isWinning = false;
};
