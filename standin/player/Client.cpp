/*
 * Runs the real client inside a test, against servers in the same process, and plays it through
 * taps, keys and steps of time. The constructor publishes the content with settings that point to
 * these servers, then starts the stage. Time moves on only when a method steps it, so most taps
 * are followed by a step that lets the client react. Parts are found by path or by the text they
 * show, and what is missing mostly throws instead of being passed over.
 */
#include "standin/player/Client.h"

#include <SDL_keycode.h>
#include <filesystem>
#include <stdexcept>

#include "base/scene/ApplicationManager.h"
#include "engine/basics/EnumNames.h"
#include "engine/files/Files.h"
#include "engine/view/Label.h"
#include "engine/web/WebRequest.h"
#include "tools/publish/Publish.h"
#include "tools/tables/TableWriter.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"

// Reads the server's address at once, so web must already be constructed. The photo's path is made
// absolute, and the script offers the same picture twice.
Client::Setup::Setup(const std::string& folder, const WebServer& web)
{
    Folders.Data = folder + "/data";
    Server = web.Address();
    const std::string photo = std::filesystem::absolute("standin/content/banner.png");
    Scripts = JsonValue::Parse(R"({"host":{"photos":[")" + photo + R"(",")" + photo + R"("]}})").value();
}

// Members are built in the order of the header: _web first, as _setup needs its address, then
// _stage, which needs _setup.
Client::Client(const std::string& folder, int width, int height, bool hasTables)
    : _setup(folder, _web)
    , _stage(_setup, width, height, "en", "")
    , Servers({ .File = folder + "/players.db", .Content = hasTables ? "content" : "", .Photos = folder + "/photos" })
{
    // These go into the published tables, so that login, status and photos lead to the local
    // servers. The ports are known only at run time, which is why the content is published at each
    // start.
    const std::map<std::string, std::string> settings { { "LOGIN_SERV_PORT", std::to_string(Servers.LoginPort()) },
        { "SERVER_STATUS_API_URL_REAL", Servers.Web().Address("/status") },
        { "UPLOAD_PHOTO_API_URL", _web.Address("/upload") }, { "USER_PHOTO_ROOT_URL", _web.Address("/photo") } };
    PublishContent({ .Packed = "build/content",
        .Folder = folder + "/web",
        .Key = ApplicationManager::globalKey(),
        .Script = WriteTables("content", settings) });
    _web.ServeFolder("/", folder + "/web");
    Servers.Photos().ServeOn(_web);
    Advertise("open_cash_shop");
    _web.Answer("/banner.png", { .Body = std::string(AsText(Files::ReadAll("standin/content/banner.png"))) });
    _stage.Running.AddPending(&WebRequest::IsAnyRunning);
    // Last, after the content, photos and banner are in place on _web.
    _stage.Play();
}

void Client::Advertise(const std::string& action)
{
    // The body has one value per line: the picture's address, then the action.
    _web.Answer("/banner", { .Body = _web.Address("/banner.png") + "\n" + action + "\n" });
}

// The button that ends a tutorial; none when there is none.
static const SceneObject* FindSkip()
{
    const SceneObject* const tutorials = App::Get().FindObject("/tutorial_focus_root/UI Root");
    return tutorials && !tutorials->Children().empty() ? tutorials->Children().front()->Find("dialog/skip") : nullptr;
}

bool Client::WaitForMenu(Tutorial tutorial)
{
    // The menu counts as ready only once the loading screen is gone too.
    const auto isThere = [] { return App::Get().FindObject("/mainmenu") && !App::Get().FindObject("/Loading"); };
    if (!_stage.Running.StepUntil(isThere, 60))
        return false;
    Step(2);
    // Looked for only after the steps above, which give a tutorial time to appear. With
    // Tutorial::Stays or without a button nothing is tapped.
    if (const SceneObject* const skip = tutorial == Tutorial::Skipped ? FindSkip() : nullptr) {
        Tap(*skip);
        Step(1);
    }
    CloseNotes();
    return true;
}

void Client::CloseNotes()
{
    // Asks the queue again after each step, since closing one note can bring up the next.
    while (const Ref<IPopup> note = UIManager::Instance()->eventPopupQueue()->currentPopup) {
        note->Close();
        Step(1);
    }
}

void Client::Step(double seconds)
{
    _stage.Running.Step(seconds);
    _stage.Window.Draw();
}

static SceneObject& ObjectAt(const std::string& path)
{
    if (SceneObject* const object = App::Get().FindObject(path))
        return *object;
    throw std::runtime_error("there is no " + path);
}

static SceneObject& Menu() { return ObjectAt("/mainmenu/UI Root"); }

void Client::TapBanner() { _finger.Tap(ObjectAt("/billboard/banner")); }

void Client::Tap(const std::string& path) { Tap(*Menu().FindPart(path)); }

void Client::Tap(const SceneObject& part)
{
    _finger.Tap(part);
    Step(1);
}

IPopup& Client::Opened(PopupType popup)
{
    // The first match at any table; TextIn and IsOpen accept that there is none, this doesn't.
    if (IPopup* const opened = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(popup))
        return *opened;
    throw std::runtime_error(EnumName(popup) + " is not open");
}

void Client::TapIn(PopupType popup, const std::string& path) { Tap(*Opened(popup).FindPart(path)); }

std::string Client::TextIn(PopupType popup, const std::string& path)
{
    const IPopup* const opened = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(popup);
    // Only a closed popup gives an empty text; a wrong path in an open one is still an error.
    return opened ? opened->Object().FindPart<Label>(path)->Text() : "";
}

void Client::TapText(const std::string& text)
{
    const SceneObject* const shown = FindText(text);
    if (!shown)
        throw std::runtime_error("\"" + text + "\" is nowhere");
    // Taps the place where the text is shown, so whatever takes touches there gets it, be it the
    // label or a button around it.
    _finger.Tap(ScriptedFinger::PlaceOf(*shown));
    Step(1);
}

void Client::TapScreen(Vector2 place)
{
    _finger.Tap(place);
    Step(0.5);
}

void Client::PressBack()
{
    // The key that SDL reports for the back button of an Android phone.
    _finger.PressKey(SDLK_AC_BACK);
    Step(1);
}

void Client::Pause(double seconds)
{
    _stage.Running.SetPaused(true);
    // The whole absence passes as a single frame while paused, so the client meets it as one jump
    // in time.
    _stage.Running.StepFrame(seconds);
    _stage.Running.SetPaused(false);
}

bool Client::CanTouch(const std::string& path)
{
    const SceneObject& part = *Menu().FindPart(path);
    // Compares the objects themselves: false when something covers the part, and also when another
    // object at that place takes the touch.
    return ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(part)) == &part;
}

const std::string& Client::Text(const std::string& path) { return Menu().FindPart<Label>(path)->Text(); }

bool Client::IsOpen(PopupType popup) { return PopupManager::Instance()->IsOpenedPopupAllTargets(popup, false); }

SceneObject* Client::FindText(const std::string& text)
{
    // Renews the list of what is shown, which could otherwise date from before the last step.
    View::Get().Collect();
    for (const Shown& shown : View::Get().List()) {
        const auto* label = dynamic_cast<const Label*>(shown.What);
        // The whole text must match, and the first label in the list wins.
        if (label && label->Text() == text)
            return shown.Object;
    }
    return nullptr;
}
