#pragma once
#include "base/scene/SceneType.h"
#include "engine/core/Entity.h"
#include "events/IEvent.h"
#include "protocol/EventMessages.h"

// Players collect chocolates by playing, and open a gift box for every ten. The server counts and draws.
class EventValentinesDay : public IEvent, public Entity {
public:
    static constexpr int32_t kBox = 10; // chocolates

    void OnTurnOn(EventCode code) override;
    void OnTurnOff(EventCode code) override;

    int32_t getChocolateCount() const { return _chocolateCount; }
    bool GetIsEnable() const { return _chocolateCount >= kBox; }

    // --- told by the server
    void SetEvetnValentinesDayInfo(uint64_t remaining);
    void SetEventValentinesDayAdd(const Notify::EventValentinesDayAdd& message);
    void SetEventValentinesDayUse(const Response::EventValentinesDayUse& message);

    // Dresses the dealer of the main menu for it, or as usual.
    static void SetMainmenuCharacter(bool isEvent);

    void ClickGiftBoxOpen(); // the box shakes
    void SendGiftBoxOpen(); // and opens

private:
    void GetEventValentinesDayInfo();
    void OnBeginScene(SceneType newScene, SceneType prevScene);

    int32_t _chocolateCount = 0;
};
