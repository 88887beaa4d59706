/*
 * Bends the web server's answers to scripts kept by path. For each question Follow takes the next
 * step of its script, which may refuse, cut or delay the answer. Delayed ones are numbered in
 * _held until a timer, the end of the answer or a lost connection releases them.
 */
#include "standin/game/WebPages.h"

#include <cmath>

#include "engine/web/WebRequest.h"
#include "standin/game/ServerThread.h"
#include "standin/web/WebConnection.h"

WebPages::WebPages(std::shared_ptr<ServerThread> thread)
    : _thread(std::move(thread))
{
    _server.SetScript(
        [this](const auto& question, auto& answer, const auto& connection) { Follow(question, answer, connection); });
}

AnswerScript& WebPages::Script(const std::string& path)
{
    // Makes an empty script for a new path. The reference outlives the lock, as a map's entries
    // stay in place when others are added.
    const std::lock_guard lock(_mutex);
    return _scripts[path];
}

bool WebPages::IsBusy()
{
    ReleaseGone();
    return _thread->IsBusy() || WebRequest::IsAnyRunning();
}

void WebPages::Follow(const WebQuestion& question, WebAnswer& answer, const WebConnection& connection)
{
    const AnswerScript::Step step = Script(question.Path).Next();
    if (step.Refusal)
        answer = { .Status = 503 };
    // Comes after the refusal, so a step with both is cut.
    if (step.IsCut)
        answer = { .Status = 0 };
    if (step.Delay > 0)
        Hold(answer, connection, step.Delay);
}

// Who steps frames does not wait for such an answer.
void WebPages::Hold(WebAnswer& answer, const WebConnection& connection, double seconds)
{
    const std::lock_guard lock(_mutex);
    const int number = ++_lastHeld;
    _held[number] = &connection;
    ++WebRequest::LeftWaiting;
    // Holds no object, only the deleter, which runs when the last copy of IsHeld goes. It releases
    // an answer that is dropped before its time.
    const std::shared_ptr<void> untilItIsGone(nullptr, [this, number](void*) { Release(number); });
    answer.IsHeld = [this, number, untilItIsGone] {
        const std::lock_guard lock(_mutex);
        return _held.contains(number);
    };
    // An infinite delay gets no timer.
    if (std::isfinite(seconds))
        _thread->After(seconds, [this, number] { Release(number); });
}

void WebPages::Release(int number)
{
    const std::lock_guard lock(_mutex);
    // Several ways may release the same number; erase gives 1 only the first time, so the count
    // drops once.
    WebRequest::LeftWaiting -= int(_held.erase(number));
}

void WebPages::ReleaseGone()
{
    const std::lock_guard lock(_mutex);
    WebRequest::LeftWaiting -= int(std::erase_if(_held, [](const auto& held) { return held.second->IsGone(); }));
}
