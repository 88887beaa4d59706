/*
 * Plays touches and keys by building SDL events and feeding them to Input, the way a window's
 * events would come. Press, MoveTo and Release share _place, so a release happens where the finger
 * was last. They leave the frames to the caller, while the longer gestures step the app
 * themselves, since input handed in has an effect only once a frame runs.
 */
#include "engine/view/ScriptedFinger.h"

#include <SDL.h>
#include <string>

#include "engine/core/App.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Rect.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/TouchBox.h"

SceneObject* ScriptedFinger::WouldTouch(Vector2 place)
{
    const TouchBox::Hit hit = TouchBox::At(place);
    return hit.Box ? &hit.Box->Object() : nullptr;
}

Vector2 ScriptedFinger::PlaceOf(const SceneObject& object)
{
    Vector3 middle;
    if (const auto* box = object.GetComponent<TouchBox>()) {
        middle = box->Centre();
    } else if (const Rect* rect = Rect::Of(object)) {
        const Rectangle area = rect->LocalArea();
        middle = { area.X + area.Width / 2, area.Y + area.Height / 2 };
    }
    // An object without box or rectangle counts by its origin; without a camera for its layer the
    // answer is the bottom-left corner.
    const Camera* camera = Camera::ForLayer(object.Layer());
    return camera ? camera->ToScreen(object.ToWorld(middle)).XY() : Vector2();
}

void ScriptedFinger::Send(uint32_t type)
{
    SDL_Event event {};
    event.type = type;
    event.tfinger.touchId = 1;
    event.tfinger.fingerId = _number;
    // SDL wants fractions of the window with y counted from the top: on a screen 720 high, y = 180
    // becomes 0.75.
    event.tfinger.x = _place.X / float(ScreenInfo::Width());
    event.tfinger.y = 1 - _place.Y / float(ScreenInfo::Height());
    Input::Get().Feed(event);
}

void ScriptedFinger::Press(Vector2 place)
{
    _place = place;
    Send(SDL_FINGERDOWN);
}

void ScriptedFinger::MoveTo(Vector2 place)
{
    _place = place;
    Send(SDL_FINGERMOTION);
}

void ScriptedFinger::Release() { Send(SDL_FINGERUP); }

void ScriptedFinger::Tap(Vector2 place)
{
    Press(place);
    // Press and release get a frame each, so that the app sees the finger down before it is gone.
    App::Get().StepFrame();
    Release();
    App::Get().StepFrame();
}

void ScriptedFinger::Drag(Vector2 from, Vector2 to, float seconds, float restBeforeRelease)
{
    App& app = App::Get();
    Press(from);
    app.StepFrame();
    // At least one step, so even a drag of 0 seconds arrives; the last step lies exactly on the
    // end.
    const int steps = std::max(int(std::lround(seconds / App::kFrame)), 1);
    for (int i = 1; i <= steps; ++i) {
        MoveTo(Lerp(from, to, float(i) / float(steps)));
        app.StepFrame();
    }
    // While the finger rests, a scroll area's measured speed fades, so the release hardly glides.
    // Flick leaves this out.
    for (float rest = 0; rest < restBeforeRelease; rest += float(App::kFrame))
        app.StepFrame();
    Release();
    app.StepFrame();
}

void ScriptedFinger::PressKey(int sdlKey)
{
    for (const uint32_t type : { SDL_KEYDOWN, SDL_KEYUP }) {
        SDL_Event event {};
        event.type = type;
        event.key.keysym.sym = sdlKey;
        Input::Get().Feed(event);
    }
    App::Get().StepFrame();
}

void ScriptedFinger::Type(std::string_view text)
{
    SDL_Event event {};
    event.type = SDL_TEXTINPUT;
    // An event has room for 31 bytes; longer texts come in several, cut between letters.
    while (!text.empty()) {
        size_t length = std::min<size_t>(text.size(), sizeof event.text.text - 1);
        // A byte of the form 10xxxxxx continues a UTF-8 letter. After 30 plain letters, a letter
        // of three bytes moves the cut from 31 back to 30.
        while (length < text.size() && (text[length] & 0xC0) == 0x80)
            --length;
        event.text.text[text.copy(event.text.text, length)] = 0;
        text.remove_prefix(length);
        Input::Get().Feed(event);
    }
    App::Get().StepFrame();
}

void ScriptedFinger::Compose(std::string_view text)
{
    SDL_Event event {};
    event.type = SDL_TEXTEDITING_EXT;
    // By SDL's rule the receiver frees this text with SDL_free, so it must be a copy from SDL's
    // own heap.
    event.editExt.text = SDL_strdup(std::string(text).c_str());
    event.editExt.start = int(text.size());
    Input::Get().Feed(event);
    App::Get().StepFrame();
}
