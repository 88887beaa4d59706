#pragma once
#include <string_view>

#include "engine/core/Maths.h"

class SceneObject;

// A finger and a keyboard for tests and scripts. What they do enters as the events of a real window; places are pixels
// from the bottom-left corner.
class ScriptedFinger {
public:
    // Several lie on the screen at once when each has its own number.
    explicit ScriptedFinger(int64_t number = 1)
        : _number(number)
    {
    }

    // What a touch here would reach; none is a normal answer.
    static SceneObject* WouldTouch(Vector2 place);
    // The middle of an object's touch box on the screen; without a box, of its rectangle.
    static Vector2 PlaceOf(const SceneObject& object);

    // These only hand in events; they count from the next frame on.
    void Press(Vector2 place);
    void MoveTo(Vector2 place);
    void Release();

    // These step the app through the frames that the movement takes.
    void Tap(Vector2 place);
    void Tap(const SceneObject& object) { Tap(PlaceOf(object)); }
    void Drag(Vector2 from, Vector2 to, float seconds = 0.3f, float restBeforeRelease = 0.2f);
    void Flick(Vector2 from, Vector2 to) { Drag(from, to, 0.1f, 0); }
    void PressKey(int sdlKey);
    void Type(std::string_view text);
    // A word under composition; Type ends it.
    void Compose(std::string_view text);

private:
    void Send(uint32_t type);

    const int64_t _number;
    Vector2 _place;
};
