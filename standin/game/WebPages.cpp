#include "standin/game/WebPages.h"
#include "engine/web/WebRequest.h"
#include "standin/game/ServerThread.h"
#include <cmath>

namespace {
// An answer that is left out for a time, or for good: who steps frames must not wait for it.
class HeldAnswer {
public:
    HeldAnswer() { ++WebRequest::LeftWaiting; }
    ~HeldAnswer() { Release(); }
    void Release()
    {
        if (_isHeld.exchange(false))
            --WebRequest::LeftWaiting;
    }
    bool IsHeld() const { return _isHeld; }

private:
    std::atomic<bool> _isHeld = true;
};
} // namespace

WebPages::WebPages(std::shared_ptr<ServerThread> thread)
    : _thread(std::move(thread))
{
    Server.SetScript([this](const WebQuestion& question, WebAnswer& answer) { Follow(question, answer); });
}

AnswerScript& WebPages::Script(const std::string& path)
{
    const std::lock_guard lock(_mutex);
    return _scripts[path];
}

void WebPages::Follow(const WebQuestion& question, WebAnswer& answer)
{
    const AnswerScript::Step step = Script(question.Path).Next();
    if (step.Refusal)
        answer = { .Status = 503 };
    if (step.IsCut)
        answer = { .Status = 0 };
    if (step.Delay == 0)
        return;
    const auto held = std::make_shared<HeldAnswer>();
    answer.IsHeld = [held] { return held->IsHeld(); };
    if (std::isfinite(step.Delay))
        _thread->After(step.Delay, [weak = std::weak_ptr(held)] {
            if (const auto due = weak.lock())
                due->Release();
        });
}
