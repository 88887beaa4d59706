/*
 * Turns SDL events into presses, drags, clicks, hovering and selection, and tells touch receivers,
 * gestures and the selected text field. Feed translates an event and queues it; once per frame
 * OnFrame empties the queue through Handle, up to an event that would hide a press or release from
 * per-frame code. The first entry of _touches is the main touch and stays for good; further
 * fingers have entries while they are held. While an event is passed on, _told points to its
 * touch, so that the queries answer for that finger.
 */
#include "engine/view/Input.h"

#include <SDL.h>
#include <algorithm>
#include <stdexcept>

#include "engine/core/App.h"
#include "engine/view/Gesture.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/TextField.h"
#include "engine/view/TouchMute.h"
#include "engine/view/TouchReceiver.h"

Input* Input::s_input = nullptr;

static constexpr int64_t kMouse = -1;
static constexpr double kDoubleClick = 0.35; // seconds from click to click
static constexpr double kSecondTap = 0.5; // the same, for one that may have been meant for what has gone
// A finger's width, as a share of the screen's height. Who strays further has not clicked.
static constexpr float kStray = 1.0f / 16;

// Starts with the mouse in the main place, so hovering works before anything was pressed.
Input::Input()
    : _touches(1, Touch { kMouse })
{
    if (s_input)
        throw std::logic_error("there is an Input already");
    s_input = this;
    App::Get().OnInput.Add(this, &Input::OnFrame);
}

Input::~Input()
{
    s_input = nullptr;
    if (App::IsRunning())
        App::Get().OnInput.Remove(this, &Input::OnFrame);
}

Input& Input::Get()
{
    if (!s_input) [[unlikely]]
        throw std::logic_error("there is no Input");
    return *s_input;
}

// From the window's points, counted from the top, to pixels counted from the bottom.
static Vector2 FromMouse(uint32_t windowId, int x, int y)
{
    // A window of 800 by 600 points on a screen of 1600 by 1200 pixels has a factor of 2: the
    // point (100, 100) becomes (200, 1000). For an unknown window the factor stays 1.
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId))
        SDL_GetWindowSize(window, &width, &height);
    const Vector2 screen = ScreenInfo::Size();
    const float pixelsX = width > 0 ? screen.X / float(width) : 1, pixelsY = height > 0 ? screen.Y / float(height) : 1;
    return { float(x) * pixelsX, screen.Y - float(y) * pixelsY };
}

static Vector2 FromFinger(const SDL_TouchFingerEvent& finger)
{
    const Vector2 screen = ScreenInfo::Size();
    return { finger.x * screen.X, (1 - finger.y) * screen.Y };
}

// By the app's clock. What scripts hand in has no time stamp and happens as it comes.
static double TimeOf(const SDL_Event& event)
{
    // Both are unsigned milliseconds, so the difference stays right when SDL's counter wraps
    // round. An event stamped 40 ms ago gets the present time less 0.04.
    const uint32_t stamp = event.common.timestamp;
    return Clock::RealTime() - (stamp ? double(SDL_GetTicks() - stamp) / 1000 : 0);
}

static bool IsNear(Vector2 one, Vector2 other)
{
    // On a screen 1920 pixels high that is 120 pixels.
    return (one - other).Length() <= kStray * float(ScreenInfo::Height());
}

// A finger also comes as a mouse, and on some devices the other way round: only the first form counts.
void Input::Feed(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            Wait({ Kind::Move, kMouse, FromMouse(event.motion.windowID, event.motion.x, event.motion.y),
                TimeOf(event) });
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
            Wait({ event.type == SDL_MOUSEBUTTONDOWN ? Kind::Press : Kind::Release, kMouse,
                FromMouse(event.button.windowID, event.button.x, event.button.y), TimeOf(event) });
        break;
    case SDL_FINGERMOTION:
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
        if (event.tfinger.touchId != SDL_MOUSE_TOUCHID)
            Wait({ event.type == SDL_FINGERMOTION  ? Kind::Move
                    : event.type == SDL_FINGERDOWN ? Kind::Press
                                                   : Kind::Release,
                event.tfinger.fingerId, FromFinger(event.tfinger), TimeOf(event) });
        break;
    case SDL_APP_WILLENTERBACKGROUND:
        Wait({ Kind::LetGo });
        break;
    case SDL_WINDOWEVENT: // a window that can't be seen isn't told of the release
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_HIDDEN)
            Wait({ Kind::LetGo });
        break;
    case SDL_KEYDOWN:
        Wait({ .What = Kind::Key,
            .Key = event.key.keysym.sym,
            .WithControl = (event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0 });
        break;
    case SDL_KEYUP:
        if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE)
            Wait({ Kind::BackReleased });
        break;
    case SDL_TEXTINPUT:
        Wait({ .What = Kind::Text, .Text = event.text.text });
        break;
    case SDL_TEXTEDITING:
        Wait({ .What = Kind::Composition, .Key = event.edit.start, .Text = event.edit.text });
        break;
    case SDL_TEXTEDITING_EXT:
        Wait({ .What = Kind::Composition, .Key = event.editExt.start, .Text = event.editExt.text });
        // The queue has its own copy in a std::string by now, so SDL's buffer can go.
        SDL_free(event.editExt.text);
        break;
    default:
        break;
    }
}

// Handle measures a move from the touch's former position, so dropping the moves in between loses
// no distance. Just the last entry is compared: a move that came before a press or another
// finger's event keeps its turn.
void Input::Wait(Happening happening)
{
    // Fingers move more often than frames pass.
    if (happening.What == Kind::Move && !_waiting.empty() && _waiting.back().What == Kind::Move
        && _waiting.back().Finger == happening.Finger)
        _waiting.pop_back();
    _waiting.push_back(std::move(happening));
}

static bool HasGone(const Ref<SceneObject>& object)
{
    return object && (!object->IsActiveInScene() || TouchMute::IsOn(*object));
}

void Input::OnFrame()
{
    _backReleased = false;
    // Fingers lifted in an earlier frame lose their entries here. The main touch is exempt, since
    // Main() and much of this class read the first entry unasked.
    std::erase_if(_touches, [this](Touch& touch) { return &touch != &_touches[0] && !touch.Held; });
    for (Touch& touch : _touches) {
        touch.Pressed = touch.Released = false;
        // PressedObject still answers in the frame of the release and forgets the object with the
        // next one.
        if (!touch.Held)
            touch.Object = nullptr;
    }
    if (_selected && !_selected->IsActiveInScene())
        Select(nullptr);
    // An event that is too early holds back all those behind it as well, so the order stands.
    while (!_waiting.empty() && !IsTooEarly(_waiting.front())) {
        const Happening happening = std::move(_waiting.front());
        _waiting.pop_front();
        Handle(happening);
    }

    // Whoever holds something that goes doesn't mean what comes back in its place.
    for (Touch& touch : _touches) {
        if (touch.Held && HasGone(touch.Object))
            Take(touch);
    }

    // Things move under a resting finger, too.
    Touch& main = _touches[0];
    // A lifted finger has no place any more, while the mouse still lies somewhere and can hover.
    if (main.Held || main.Finger == kMouse)
        LookUnder(main);
    if (!main.Held)
        Hover(main.Finger == kMouse ? main.Under.Get() : nullptr);
}

int Input::IndexOf(int64_t finger) const
{
    for (size_t i = 0; i < _touches.size(); ++i) {
        // A lifted finger's entry doesn't count, so its next press begins afresh. The mouse is
        // found unheld, too, or its moves between clicks would be lost.
        if (_touches[i].Finger == finger && (_touches[i].Held || finger == kMouse))
            return int(i);
    }
    return -1;
}

// A taken press doesn't count. A finger that slid off counts again when it comes back.
bool Input::IsHeldOn(const SceneObject& object) const
{
    return std::ranges::any_of(_touches, [&](const Touch& touch) {
        return touch.Held && !touch.Taken && touch.Object.Get() == &object && touch.Under == touch.Object;
    });
}

double Input::HeldSeconds() const
{
    const Touch& touch = Main();
    return (touch.Held ? Clock::UnscaledTime() : touch.Time) - touch.StartTime;
}

// Per-frame code sees every press and every release, also of a tap that is shorter than a frame.
bool Input::IsTooEarly(const Happening& happening) const
{
    // If a press and its release arrive together, the press is handled now and the release waits
    // until the next OnFrame has cleared Pressed. A press asks the main touch alone, so a second
    // finger waits a frame when the first has just come down.
    if (happening.What == Kind::Press)
        return _touches[0].Released || _touches[0].Pressed;
    const int index = happening.What == Kind::Release ? IndexOf(happening.Finger) : -1;
    return index >= 0 && _touches[size_t(index)].Pressed;
}

void Input::Handle(const Happening& happening)
{
    // Keys and text are dropped when the selected object has no text field.
    TextField* field = _selected ? _selected->GetComponent<TextField>() : nullptr;
    int index = IndexOf(happening.Finger);
    switch (happening.What) {
    case Kind::Key:
        if (field)
            field->TypeKey(happening.Key, happening.WithControl);
        return;
    case Kind::Text:
        if (field)
            field->TypeText(happening.Text);
        return;
    case Kind::Composition:
        if (field)
            field->Compose(happening.Text, happening.Key);
        return;
    case Kind::BackReleased:
        _backReleased = true;
        return;
    case Kind::LetGo:
        // Each touch is taken before its release, so that no click comes of it. The loop counts
        // with _told itself, so receivers that ask back get the touch being let go.
        for (_told = 0; _told < _touches.size(); ++_told) {
            Touch& touch = _touches[_told];
            if (touch.Held) {
                Take(touch);
                Release(touch);
            }
        }
        _told = 0;
        return;
    case Kind::Press:
        // The main touch is whoever comes first.
        if (!_touches[0].Held) {
            // When the main finger lifts while another stays down, the other isn't promoted: it
            // keeps its entry, and the next press gets the main place.
            index = 0;
            _touches[0].Finger = happening.Finger;
        } else if (index < 0) {
            index = int(_touches.size());
            _touches.push_back({ happening.Finger });
        }
        break;
    case Kind::Move:
        // After a tap the main place still bears the finger's number. The mouse takes it back with
        // its first move, which brings hovering back.
        if (index < 0 && happening.Finger == kMouse && !_touches[0].Held) {
            index = 0;
            _touches[0].Finger = kMouse;
        }
        break;
    case Kind::Release:
        break;
    }
    // Moves and releases of a finger without a held entry end here, such as the late release after
    // LetGo.
    if (index < 0)
        return;
    _told = size_t(index);
    // The reference holds while receivers run, since _touches changes its size just in OnFrame and
    // in the press branch above. Anything that adds or removes touches from a receiver's call
    // would leave it dangling.
    Touch& touch = _touches[_told];
    const Vector2 before = std::exchange(touch.Position, happening.Position);
    touch.Time = happening.Time;
    if (happening.What == Kind::Press && !touch.Held)
        Press(touch);
    else if (happening.What == Kind::Move && touch.Held)
        Move(touch, touch.Position - before);
    else if (happening.What == Kind::Release && touch.Held)
        Release(touch);
    _told = 0;
}

// Whatever the receivers do, the others are told.
template <class F> static void Tell(SceneObject* object, const F& call)
{
    if (!object)
        return;
    for (TouchReceiver* receiver : object->GetComponents<TouchReceiver>()) {
        try {
            call(*receiver);
        } catch (...) {
            ReportCurrentException();
        }
    }
}

void Input::LookUnder(Touch& touch)
{
    // The main touch is looked up every frame, so the search is skipped while neither its position
    // nor App::Changes() has moved on. The other fingers search each time, as the memory is for
    // one touch.
    const bool isMain = &touch == &_touches[0];
    if (isMain && _seenChanges == App::Changes() && _seenPosition == touch.Position)
        return;
    const TouchBox::Hit hit = TouchBox::At(touch.Position);
    // A muted object counts as nothing underneath, yet its box is still noted as the last hit. On
    // a miss, the world position keeps the last point that was met.
    touch.Under = hit.Box && !TouchMute::IsOn(hit.Box->Object()) ? &hit.Box->Object() : nullptr;
    touch.LastHit = hit.Box;
    if (hit.Box)
        touch.WorldPosition = hit.Point;
    if (!isMain)
        return;
    _seenChanges = App::Changes();
    _seenPosition = touch.Position;
}

void Input::Take(Touch& touch) const
{
    const bool wasTaken = std::exchange(touch.Taken, true);
    TellTaken(touch, wasTaken);
}

// Tells once, at the step from free to taken. Callers pass the state from before: Take gets it
// from the exchange, while Press and Move look for what a receiver did through TakePress.
void Input::TellTaken(const Touch& touch, bool wasTaken) const
{
    if (!touch.Taken || wasTaken)
        return;
    Tell(touch.Object.Get(), [](TouchReceiver& one) { one.OnPressTaken(); });
    TellGestures(Gesture::Phase::Taken, touch);
}

void Input::TellGestures(Gesture::Phase phase, const Touch& touch) const
{
    if (touch.Finger == _lastPressed)
        Gesture::Tell(phase, touch.Position, touch.Time);
}

void Input::Press(Touch& touch)
{
    // The touch is complete before anyone is told, so receivers that ask back see the new press.
    LookUnder(touch);
    touch.Held = touch.Pressed = true;
    touch.Taken = false;
    touch.Start = touch.Position;
    touch.StartTime = touch.Time;
    _lastPressed = touch.Finger;
    touch.Object = touch.Under;
    if (_told == 0)
        Hover(touch.Finger == kMouse ? touch.Object.Get() : nullptr);
    // A press on nothing selects nothing, so text fields lose the selection.
    Select(touch.Object.Get());
    Tell(touch.Object.Get(), [](TouchReceiver& one) { one.OnPress(true); });
    TellGestures(Gesture::Phase::Press, touch);
    TellTaken(touch, false);
}

void Input::Move(Touch& touch, Vector2 way)
{
    // Kept because LookUnder overwrites it. If A was pressed and the finger goes over to B, A gets
    // OnDrag for each move and B gets OnDragOver on entering.
    const Ref<SceneObject> before = touch.Under;
    const bool wasTaken = touch.Taken;
    LookUnder(touch);
    Tell(touch.Object.Get(), [&](TouchReceiver& one) { one.OnDrag(way); });
    if (touch.Under != before && touch.Under != touch.Object)
        Tell(touch.Under.Get(), [](TouchReceiver& one) { one.OnDragOver(); });
    TellGestures(Gesture::Phase::Move, touch);
    TellTaken(touch, wasTaken);
}

void Input::Release(Touch& touch)
{
    touch.Held = false;
    touch.Released = true;
    LookUnder(touch);
    // Decided before LastTap moves on, which the decision reads, and before OnPress(false), so
    // receivers hear first that the press was taken.
    if (BelongsToLastClick(touch))
        Take(touch);
    // Taps at the same place that follow each other within a second keep the row alive, whether
    // they click or not.
    if (IsNear(_lastClick.Position, touch.Position) && touch.Time - _lastClick.LastTap <= 2 * kSecondTap)
        _lastClick.LastTap = touch.Time;
    Tell(touch.Object.Get(), [](TouchReceiver& one) { one.OnPress(false); });
    // Just the ends are compared, so a finger that strays and returns still clicks unless
    // something took the press.
    if (touch.Object && touch.Under == touch.Object && !touch.Taken && IsNear(touch.Start, touch.Position))
        Click(touch);
    TellGestures(Gesture::Phase::Release, touch);
}

// Who taps twice means what he has seen there, and not what the first tap has brought up under the finger. What was
// there before, and has only come to light, is known to him; what is new, he hasn't read by the third quick tap either.
bool Input::BelongsToLastClick(const Touch& touch) const
{
    // Say a click at 10.0 s opens something that can be touched from 10.1. A tap on it at 10.3 is
    // within half a second and is taken. One at 10.7 is taken as well: 0.7 s after the click the
    // thing still counts as unread, and the last tap was 0.4 s ago. One at 11.5 clicks, since the
    // row of quick taps has ended.
    const TouchBox* const box = touch.LastHit.Get();
    const bool isNew = box && box->TouchableSince() > _lastClick.Time;
    const bool isOther = _lastClick.Object != touch.Object || isNew; // what comes back may mean something else
    if (!_lastClick.Object || !isOther || !IsNear(_lastClick.Position, touch.Position))
        return false;
    const double sinceClick = touch.Time - _lastClick.Time;
    if (box && box->IsHarmless())
        return sinceClick <= (isNew ? kSecondTap : kDoubleClick);
    const bool isQuick = touch.Time - _lastClick.LastTap <= kSecondTap;
    // The box is read here just when isNew holds, which implies that there is one.
    const bool isUnread = isNew && (sinceClick <= 2 * kSecondTap || touch.Time - box->TouchableSince() <= kSecondTap);
    return sinceClick <= kSecondTap || (isUnread && isQuick);
}

void Input::Click(const Touch& touch)
{
    // After a double click a new pair begins: of clicks at 0, 0.2, 0.4 and 0.6 s, the second and
    // the fourth are double ones.
    const bool isSecond =
        _lastClick.Object == touch.Object && !_lastClick.WasSecond && touch.Time - _lastClick.Time <= kDoubleClick;
    _lastClick = { touch.Object, touch.Position, touch.Time, touch.Time, isSecond };
    SceneObject* const object = touch.Object.Get();
    // Each of the object's receivers gets OnBeforeClick before the first one gets OnClick.
    Tell(object, [](TouchReceiver& one) { one.OnBeforeClick(); });
    Tell(object, [](TouchReceiver& one) { one.OnClick(); });
    if (isSecond)
        Tell(object, [](TouchReceiver& one) { one.OnDoubleClick(); });
}

void Input::Hover(SceneObject* object)
{
    if (_hovered.Get() == object)
        return;
    // Changed before anyone is told, so a receiver that asks for the same object again ends at the
    // check above instead of going round in circles. Select does the same.
    const Ref<SceneObject> before = std::exchange(_hovered, object);
    Tell(before.Get(), [](TouchReceiver& one) { one.OnHover(false); });
    Tell(object, [](TouchReceiver& one) { one.OnHover(true); });
}

void Input::Select(SceneObject* object)
{
    if (_selected.Get() == object)
        return;
    const Ref<SceneObject> before = std::exchange(_selected, object);
    Tell(before.Get(), [](TouchReceiver& one) { one.OnSelect(false); });
    Tell(object, [](TouchReceiver& one) { one.OnSelect(true); });
}

void Input::Deselect(const SceneObject& object)
{
    if (s_input && s_input->SelectedObject() == &object)
        s_input->Select(nullptr);
}

// Sets the flag and leaves the telling to Press and Move. Called out of OnPress(false), it still
// prevents the click, as Release looks at the flag afterwards.
void Input::TakePress() { _touches[_told].Taken = true; }
