/*
 * Plays an ad network from a script, without any connection. Connecting, requesting and showing
 * only queue work in _later, and the events are raised when that queue runs, never inside the call
 * that caused them. Placements share the network's script, queue and connection state, and the
 * queued calls keep them alive until they have answered.
 */
#include "engine/ads/ScriptedAdSdk.h"

#include <stdexcept>

#include "engine/basics/EnumNames.h"
#include "engine/device/HostSetup.h"

class ScriptedAdSdk::ScriptedPlacement final : public AdPlacement,
                                               public std::enable_shared_from_this<ScriptedPlacement> {
public:
    ScriptedPlacement(ScriptedAdSdk& sdk, std::string name)
        : _sdk(sdk)
        , _life(&sdk._later)
        , _name(std::move(name))
    {
    }
    const std::string& Name() const override { return _name; }
    bool HasContent() const override { return _hasContent; }
    void RequestContent() override
    {
        // A placement is shared and can outlive the network; _life is asked first because _sdk
        // would dangle then.
        if (_life)
            _sdk._later.Add([self = shared_from_this()] { self->AnswerRequest(); }, _sdk.LoadSeconds);
    }
    void Show() override
    {
        // The content is taken before anything is queued, so a second Show does nothing until
        // another request has brought content.
        if (!_life || !std::exchange(_hasContent, false))
            return;
        _sdk._later.Add([self = shared_from_this()] { self->_sdk.OnContentShown(self); });
        _sdk._later.Add([self = shared_from_this()] { self->_sdk.OnContentDismissed(self); }, _sdk.AdvertSeconds);
    }

private:
    void AnswerRequest()
    {
        // Looked up when the answer is due, not when it was requested, so a change to Answers in
        // between still counts.
        const auto answer = _sdk.Answers.find(_name);
        const AdAnswer kind = answer == _sdk.Answers.end() ? AdAnswer::Content : answer->second;
        if (kind == AdAnswer::Failure || !_sdk._isConnected) {
            _sdk.OnRequestFailure(shared_from_this(), "the test network refused");
            return;
        }
        // NoContent is still a successful request: it clears what was loaded before and raises
        // OnRequestSuccess alone.
        _hasContent = kind == AdAnswer::Content;
        _sdk.OnRequestSuccess(shared_from_this());
        if (_hasContent)
            _sdk.OnContentReady(shared_from_this());
    }

    ScriptedAdSdk& _sdk;
    const Ref<LaterCalls> _life; // ends with the network
    std::string _name;
    bool _hasContent = false;
};

ScriptedAdSdk::ScriptedAdSdk(const HostSetup& setup)
{
    const JsonValue& script = setup.Scripts["ads"];
    FailingConnections = script["failingConnections"].Number<int32_t>().value_or(0);
    if (const auto* placements = script["placements"].AsObject()) {
        for (const auto& [name, answer] : *placements) {
            const auto kind = ParseEnum<AdAnswer>(answer.Text());
            if (!kind)
                throw std::invalid_argument("An ad placement can't answer \"" + answer.Text() + "\"");
            Answers[name] = *kind;
        }
    }
    _later.Add([this] { ConnectOnceHeard(); });
}

// If nobody heard that the first connection failed, nobody would ask for another.
void ScriptedAdSdk::ConnectOnceHeard()
{
    if (OnConnectFailure.IsEmpty())
        _later.Add([this] { ConnectOnceHeard(); });
    else
        Connect();
}

void ScriptedAdSdk::Connect()
{
    _later.Add([this] {
        // Decided when the queued call runs: with 2 failing connections the first two attempts
        // fail, leaving 1 and then 0, and the third succeeds.
        _isConnected = FailingConnections <= 0;
        if (_isConnected) {
            OnConnectSuccess();
        } else {
            --FailingConnections;
            OnConnectFailure();
        }
    });
}

AdSdk::Placement ScriptedAdSdk::CreatePlacement(const std::string& name)
{
    const auto answer = Answers.find(name);
    // Only a name scripted as Unknown is refused; one missing from the script gets a placement
    // that answers with content.
    if (answer != Answers.end() && answer->second == AdAnswer::Unknown)
        return nullptr;
    return std::make_shared<ScriptedPlacement>(*this, name);
}
