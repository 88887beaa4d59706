#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callbacks.h"
#include "engine/social/SocialResult.h"
#include "engine/web/WebForm.h"

enum class GraphMethod { Get, Post };
enum class InvitationAction { Send, AskFor, Turn };
enum class ShareDialogMode { Automatic, Native, Web, Feed };

// A dialog that asks friends to play. What is absent is left to the network.
struct Invitation {
    std::string Message, Title, Data;
    std::optional<InvitationAction> Action;
    std::string ObjectId; // goes with the action
    std::optional<std::vector<std::string>> To; // user ids
    std::optional<std::vector<std::string>> Filters, ExcludedIds;
    std::optional<int> MaxRecipients;
};

// The social network. Every handler is called once, in a later frame.
class SocialSdk {
public:
    using Handler = Delegate<SocialResult>;

    virtual ~SocialSdk();
    // That of the running app; none when it has none, or has ended.
    static SocialSdk* Current() { return s_current; }

    // May be repeated, and stays initialised meanwhile. The second handler learns whether the game is in view while the
    // network's own dialogs come and go. A saved session counts as logged in from the first call on.
    virtual void Initialise(Callback onReady, Delegate<bool> onGameShown) = 0;
    virtual bool IsInitialised() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void LogIn(const std::vector<std::string>& permissions, Handler onResult) = 0;
    virtual void LogOut() = 0;

    // A path with its query, as "me/friends?fields=name".
    virtual void Request(GraphMethod method, const std::string& path, Handler onResult, WebForm form = {}) = 0;
    virtual void ShareLink(std::optional<std::string> address, const std::string& title, const std::string& description,
        std::optional<std::string> picture, Handler onResult) = 0;
    virtual void Invite(const Invitation& invitation, Handler onResult) = 0;

    ShareDialogMode ShareMode = ShareDialogMode::Automatic;

protected:
    SocialSdk();

private:
    static SocialSdk* s_current;
};
