/*
 * Plays the social network from canned answers, without network traffic. A question takes the next
 * scripted answer under its name or, when none is left, a built-in success, and _later hands it to
 * the caller after AnswerSeconds. Dialogs also report the game hidden before the answer and shown
 * with it, through the delegate that Initialise stores, so Initialise comes first. User id and
 * login state come from a JSON file in the data folder, and the script may override both.
 */
#include "engine/social/ScriptedSocialSdk.h"

#include "engine/basics/Log.h"
#include "engine/basics/Random.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

static constexpr char kSessionFile[] = "/social_session.json";

// An "error" key with an empty text still sets Error; only a null one leaves the result a success.
static SocialResult ReadResult(const JsonValue& value)
{
    SocialResult result;
    if (!value["error"].IsNull())
        result.Error = value["error"].Text();
    result.Values = value["values"];
    result.IsCancelled = value["cancelled"].Text() == "true";
    return result;
}

// Takes the parse result unchecked, so the text has to be valid JSON; the callers pass literals.
static SocialResult Succeed(std::string_view values) { return { .Values = *JsonValue::Parse(values) }; }

ScriptedSocialSdk::ScriptedSocialSdk(const HostSetup& setup)
    : _setup(setup)
{
    // The saved session comes first, so that the script's values, where present, win over it.
    LoadSession();
    const JsonValue& script = setup.Scripts["social"];
    if (!script["userId"].IsNull())
        _userId = script["userId"].Text();
    if (!script["isLoggedIn"].IsNull())
        _hasSession = script["isLoggedIn"].Text() == "true";
    if (const auto* questions = script["answers"].AsObject()) {
        for (const auto& [question, answers] : *questions) {
            // An entry that is no list adds nothing. With "login":[{"cancelled":true},
            // {"error":"no network"}] the first login is cancelled, the second fails and the third
            // succeeds.
            for (size_t i = 0; answers.AsList() && i < answers.Count(); ++i)
                Script(question, ReadResult((*answers.AsList())[i]));
        }
    }
}

// --- session

void ScriptedSocialSdk::LoadSession()
{
    const std::string& folder = _setup.Folders.Data;
    if (!folder.empty() && Files::Exists(folder + kSessionFile)) {
        // A file that does not parse counts as no session: logged out, with an empty id that is
        // replaced below.
        const auto saved = JsonValue::Parse(AsText(Files::ReadAll(folder + kSessionFile)));
        _userId = saved ? (*saved)["userId"].Text() : "";
        _hasSession = saved && (*saved)["isLoggedIn"].Text() == "true";
    }
    // Two clients on one machine are two people.
    if (_userId.empty())
        _userId = folder.empty() ? "1000" : std::to_string(Random().Range(1000, 1'000'000'000));
}

// Runs at login and logout only, so an id drawn at random by LoadSession lasts from the first of
// these on.
void ScriptedSocialSdk::SaveSession() const
{
    if (_setup.Folders.Data.empty())
        return;
    JsonValue session;
    session.Set("userId", _userId);
    session.Set("isLoggedIn", _hasSession);
    try {
        Files::ReplaceFile(_setup.Folders.Data + kSessionFile, AsBytes(session.Write()));
    } catch (const std::exception& error) {
        EngineLog::Warn(error.what()); // the login itself goes on
    }
}

void ScriptedSocialSdk::Initialise(Callback onReady, Delegate<bool> onGameShown)
{
    // Set at once, while _isInitialised waits for the later call: a saved session shows in
    // IsLoggedIn before onReady runs.
    _isBegun = true;
    _onGameShown = std::move(onGameShown);
    _later.Add([this, onReady] {
        _isInitialised = true;
        onReady();
    });
}

void ScriptedSocialSdk::LogIn(const std::vector<std::string>&, Handler onResult)
{
    AskInDialog("login", {}, [this, onResult](const SocialResult& result) { FinishLogIn(result, onResult); });
}

void ScriptedSocialSdk::FinishLogIn(SocialResult result, const Handler& onResult)
{
    // A failed or cancelled login leaves an earlier session as it was.
    if (!result.Error && !result.IsCancelled) {
        // ReadResult never fills in a token, so a success read from the script gets this one, too.
        if (!result.AccessToken)
            result.AccessToken = { "test token of " + _userId, _userId, WallClock::UtcNow().AddDays(60) };
        // Comes before the handler, which therefore already finds the player logged in.
        _hasSession = true;
        SaveSession();
    }
    onResult(result);
}

void ScriptedSocialSdk::LogOut()
{
    _hasSession = false;
    SaveSession();
}

// --- questions

SocialResult ScriptedSocialSdk::AnswerTo(const std::string& question, SocialResult otherwise)
{
    // Noted whether or not an answer was scripted.
    _questions.push_back(question);
    std::deque<SocialResult>& answers = _script[question];
    if (answers.empty())
        return otherwise;
    SocialResult answer = std::move(answers.front());
    answers.pop_front();
    return answer;
}

void ScriptedSocialSdk::AskInDialog(const std::string& question, SocialResult otherwise, Handler onResult)
{
    _later.Add([this] { _onGameShown(false); });
    // The answer is picked when the question is asked, not when the dialog ends, so what is
    // scripted in between goes to later questions.
    const SocialResult answer = AnswerTo(question, std::move(otherwise));
    _later.Add(
        [this, answer, onResult] {
            // The game is back in view before the handler runs.
            _onGameShown(true);
            onResult(answer);
        },
        AnswerSeconds);
}

static SocialResult AnswerFromGraph(GraphMethod method, const std::string& path)
{
    if (method == GraphMethod::Post)
        return Succeed(R"({"id":"5000"})");
    if (path == "me/friends")
        return Succeed(R"({"data":[
            {"id":"2001","name":"Mina Park","picture":{"data":{"url":""}}},
            {"id":"2002","name":"Jonas Weber","picture":{"data":{"url":""}}},
            {"id":"2003","name":"Aiko Tanaka","picture":{"data":{"url":""}}}]})");
    // Anything else is a page's post.
    SocialResult post = Succeed(R"({"type":"photo","message":"Weekend tournament\nTwice the chips until Sunday",
        "link":"https://example.com/weekend"})");
    // The id asked for comes back in the post, so that the caller can match the two.
    post.Values.Set("id", path);
    return post;
}

void ScriptedSocialSdk::Request(GraphMethod method, const std::string& path, Handler onResult, WebForm)
{
    // Without a '?' find gives npos and the whole path stays. "/me/friends?fields=name" becomes
    // "me/friends", the name that scripts and AnswerFromGraph compare with.
    std::string node = path.substr(0, path.find('?'));
    if (node.starts_with('/'))
        node.erase(0, 1);
    const SocialResult answer = AnswerTo(node, AnswerFromGraph(method, node));
    _later.Add([answer, onResult] { onResult(answer); }, AnswerSeconds);
}

void ScriptedSocialSdk::ShareLink(
    std::optional<std::string>, const std::string&, const std::string&, std::optional<std::string>, Handler onResult)
{
    // The wrapper marks scripted answers as shares, too, failures included.
    AskInDialog("share", Succeed(R"({"postId":"5001"})"), [onResult](SocialResult result) {
        result.IsShare = true;
        onResult(result);
    });
}

void ScriptedSocialSdk::Invite(const Invitation&, Handler onResult)
{
    AskInDialog("invite", Succeed(R"({"to":"3001,3002"})"), std::move(onResult));
}
