#pragma once
#include <deque>
#include <map>

#include "engine/device/LaterCalls.h"
#include "engine/social/SocialSdk.h"

class HostSetup;

// Stands in for the social network: a player with a few friends, for whom everything succeeds unless a script says
// otherwise. His session is kept in the client's data folder.
//
//   {"userId":"7", "isLoggedIn":true, "answers":{"login":[{"cancelled":true}, {"error":"no network"}],
//    "me/friends":[{"values":{"data":[]}}]}}
class ScriptedSocialSdk final : public SocialSdk {
public:
    explicit ScriptedSocialSdk(const HostSetup& setup);

    void Initialise(Callback onReady, Delegate<bool> onGameShown) override;
    bool IsInitialised() const override { return _isInitialised; }
    bool IsLoggedIn() const override { return _isBegun && _hasSession; }
    void LogIn(const std::vector<std::string>& permissions, Handler onResult) override;
    void LogOut() override;
    void Request(GraphMethod method, const std::string& path, Handler onResult, WebForm form) override;
    void ShareLink(std::optional<std::string> address, const std::string& title, const std::string& description,
        std::optional<std::string> picture, Handler onResult) override;
    void Invite(const Invitation& invitation, Handler onResult) override;

    // The next answer to "login", "share", "invite" or a path without its query; each is used once.
    void Script(const std::string& question, SocialResult result) { _script[question].push_back(std::move(result)); }
    // How long answers take.
    double AnswerSeconds = 0;

    // All that was asked, by the names above.
    const std::vector<std::string>& Questions() const { return _questions; }

private:
    void LoadSession();
    void SaveSession() const;
    SocialResult AnswerTo(const std::string& question, SocialResult otherwise);
    void AskInDialog(const std::string& question, SocialResult otherwise, Handler onResult);
    void FinishLogIn(SocialResult result, const Handler& onResult);

    const HostSetup& _setup;
    std::map<std::string, std::deque<SocialResult>> _script;
    std::vector<std::string> _questions;
    std::string _userId;
    Delegate<bool> _onGameShown;
    bool _isBegun = false, _isInitialised = false, _hasSession = false;
    LaterCalls _later;
};
