#pragma once
#include "engine/core/Component.h"
#include "engine/core/Subscriptions.h"

// The profile as its pages see it.
class IProfilePopup {
public:
    virtual uint64_t fromPlayerUid() const = 0; // the player shown
    virtual bool IsMyProfile() const = 0;
    // The player has given this friend his free chips today already.
    virtual void SetchipGiftBtn(bool isSend) = 0;

protected:
    ~IProfilePopup() = default;
};

// One page of the profile: the component on the root of its object file. It is kept and shown again, also for others.
class IProfilePage : public Component {
public:
    virtual void Init(IProfilePopup* profilePopup) { _profilePopup = profilePopup; } // once: finds its widgets
    virtual void OnOpen() { } // its tab was chosen
    virtual Routine LoadPageData() = 0; // right after; the page is ready when it ends

    Subscriptions whileOpen; // what it listens to until another tab is chosen, or the pop-up closes

protected:
    IProfilePopup* _profilePopup = nullptr; // which holds the page
};
