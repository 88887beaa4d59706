#pragma once
#include <map>

#include "engine/core/SceneObject.h"

class LobbyPlayerFrameContainer;
class Tween;
namespace Response {
struct HoldemTablePlayInfo;
}
namespace Struct {
struct TableSummary;
}

// A row of the list of tables. It asks who sits there, and shows it with the container for its number of seats.
class LobbyTable : public Component {
public:
    static void Describe(ComponentInfo&) { }

    void SetData(const Struct::TableSummary& summary);
    void OnTablePlayInfo(const Response::HoldemTablePlayInfo& message);
    uint32_t tableNumber() const { return _tableNumber; }
    void StopWaiting() { _loading->SetActive(false); }

private:
    void OnCreated() override;

    std::map<int, Ref<LobbyPlayerFrameContainer>> _playerFrameContainers; // by their number of seats
    Ref<LobbyPlayerFrameContainer> _shown;
    Ref<SceneObject> _loading;
    std::vector<Ref<Tween>> _appearEffects;
    uint32_t _tableNumber = 0;
};
