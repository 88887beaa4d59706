#pragma once
#include <memory>
#include <string>

#include "engine/core/Callbacks.h"

// A place in the game where an advert can be shown.
class AdPlacement {
public:
    virtual ~AdPlacement() = default;
    virtual const std::string& Name() const = 0;
    virtual void RequestContent() = 0;
    virtual bool HasContent() const = 0;
    // Uses the content up.
    virtual void Show() = 0;
};

// The network that pays for adverts. It makes its first connection itself. Events come in later frames than the calls
// that cause them: request success, content ready, and after Show: shown, dismissed. Without content only the first.
class AdSdk {
public:
    using Placement = std::shared_ptr<AdPlacement>;

    virtual ~AdSdk();
    // That of the running app; none when it has none, or has ended.
    static AdSdk* Current() { return s_current; }

    virtual bool IsConnected() const = 0;
    virtual void Connect() = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserLevel(int level) = 0;
    virtual void SetFriendCount(int count) = 0;
    // None when the network does not know the name.
    virtual Placement CreatePlacement(const std::string& name) = 0;

    Event<> OnConnectSuccess, OnConnectFailure;
    Event<Placement> OnRequestSuccess;
    Event<Placement, std::string> OnRequestFailure; // with an error text
    Event<Placement> OnContentReady, OnContentShown, OnContentDismissed;

protected:
    AdSdk();

private:
    static AdSdk* s_current;
};
