#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

// Recognises a movement of the finger, wherever on the screen and over whatever it happens.
class Gesture : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Where the finger is, or last was; pixels from the bottom-left corner.
    Vector2 ScreenPosition() const { return _position; }
    Vector2 PreviousScreenPosition() const { return _previous; }

    // Ends what is under way and tells so, also when nothing is. Touches go on.
    void Cancel();
    Event<> Cancelled;

    // --- from the input: one touch at a time, in the order in which a release is told: flicks, taps, pans. A taken one
    // is no tap any more.
    enum class Phase { Press, Move, Taken, Release };
    static void Tell(Phase phase, Vector2 position, double time);

protected:
    enum class Way { Any, Horizontal, Vertical };

    explicit Gesture(int rank)
        : _rank(rank)
    {
    }
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void Follow(Phase phase) = 0;
    virtual void Reset() { }
    // Of a movement on the screen along the gesture's way, in interface units of a screen 640 high. None when it goes
    // the other way more.
    float Distance(Vector2 from, Vector2 to) const;

    Vector2 _position, _previous;
    double _time = 0; // when the finger was there, and not when a frame tells of it
    Way _way = Way::Any;
    bool _follows = false; // a touch, until it ends or is cancelled

private:
    static std::vector<Gesture*> s_active;
    const int _rank;
};
