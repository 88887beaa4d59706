#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/Entity.h"
#include "engine/core/Maths.h"
#include "engine/view/Gesture.h"
#include "engine/view/TouchBox.h"

class TouchReceiver;
union SDL_Event;

// The one road from the window's events to widgets, gestures and text fields; players and scripts take it alike.
// Events wait for the next frame's input step. What per-frame code asks here stays the same for the whole frame.
class Input {
public:
    Input();
    ~Input();
    Input(const Input&) = delete;
    static Input& Get();

    // Takes what concerns it and ignores the rest. Frees the text of SDL_TEXTEDITING_EXT.
    void Feed(const SDL_Event& event);

    // --- the touch: the mouse or the first finger on the screen; while receivers and gestures are told of another one,
    // that one
    bool IsPressed() const { return Main().Pressed; } // in this frame
    bool IsReleased() const { return Main().Released; } // in this frame
    bool IsHeld() const { return Main().Held; }
    Vector2 Position() const { return Main().Position; } // pixels from the bottom-left corner
    // Where it last met something, in the world.
    Vector3 WorldPosition() const { return Main().WorldPosition; }
    TouchBox* LastHit() const { return Main().LastHit.Get(); }
    // Does any finger that has pressed the object still lie on it?
    bool IsHeldOn(const SceneObject& object) const;
    // So far, or until the release; by the finger's own time, as a slow phone's frames may be longer than a tap.
    double HeldSeconds() const;
    SceneObject* PressedObject() const { return Main().Object.Get(); }
    SceneObject* ObjectUnder() const { return Main().Under.Get(); }
    // The one pressed last.
    SceneObject* SelectedObject() const { return _selected.Get(); }
    void Select(SceneObject* object);
    // For an object that can't be used any more; also when there is no Input.
    static void Deselect(const SceneObject& object);

    // The back key, or Escape; true for one frame.
    bool IsBackReleased() const { return _backReleased; }

    // The press that is being told of becomes something else, such as scrolling, and is no click any more.
    void TakePress();

private:
    struct Touch {
        int64_t Finger;
        Vector2 Position, Start;
        double Time = 0, StartTime = 0; // of its last event, and of the press
        bool Held = false, Pressed = false, Released = false;
        bool Taken = false;
        Ref<SceneObject> Object; // the pressed one
        Ref<SceneObject> Under;
        Ref<TouchBox> LastHit;
        Vector3 WorldPosition;
    };
    enum class Kind { Move, Press, Release, LetGo, Key, BackReleased, Text, Composition };
    struct Happening {
        Kind What;
        int64_t Finger = 0;
        Vector2 Position;
        double Time = 0; // when a finger did it, and not when a frame takes it: slow phones take several at once
        int Key = 0; // an SDL key, or the caret's place in a composition
        bool WithControl = false;
        std::string Text;
    };

    void Wait(Happening happening);
    void OnFrame();
    bool IsTooEarly(const Happening& happening) const;
    void Handle(const Happening& happening);
    void Press(Touch& touch);
    void Take(Touch& touch) const;
    void TellTaken(const Touch& touch, bool wasTaken) const;
    void TellGestures(Gesture::Phase phase, const Touch& touch) const;
    void Move(Touch& touch, Vector2 way);
    void Release(Touch& touch);
    bool BelongsToLastClick(const Touch& touch) const;
    void Click(const Touch& touch);
    void Hover(SceneObject* object);
    void LookUnder(Touch& touch);
    // None for a finger that does not lie on the screen.
    int IndexOf(int64_t finger) const;
    const Touch& Main() const { return _touches[_told]; }

    static Input* s_input;

    std::deque<Happening> _waiting;
    std::vector<Touch> _touches; // the main one is always there
    size_t _told = 0; // whose events are being handed on; otherwise the main touch
    Ref<SceneObject> _selected, _hovered;
    struct {
        Ref<SceneObject> Object;
        Vector2 Position;
        double Time = 0;
        double LastTap = 0; // of the quick ones there, also on what takes none
        bool WasSecond = false; // of a double click
    } _lastClick;
    int64_t _lastPressed = 0; // the finger that gestures follow: another one may rest on the glass
    uint64_t _seenChanges = ~0ull; // what lies under the main touch was looked up then ...
    Vector2 _seenPosition; // ... and there
    bool _backReleased = false;
};
