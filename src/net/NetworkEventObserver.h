#pragma once
#include "base/shared/ConcurrentQueueEx.h"
#include "net/CommandClient.h"

enum class NetworkEventType { None, Connect, Approve, Disconnect, Start, Stop, Error, KuvException };

// Keeps what happens to a link on socket threads until the main thread asks.
class NetworkEventObserver {
public:
    struct EventData {
        NetworkEventType type = NetworkEventType::None;
        int data = 0; // of an Error, a NetError
        std::shared_ptr<Kuv::Net::AcceptSession> session; // may be none
    };

    // The observer lives as long as the client.
    static std::shared_ptr<NetworkEventObserver> Watch(Kuv::Net::CommandClient& client);

    // The oldest, or one of the type None.
    EventData Pop() { return _eventDataQueue.TryDequeue().value_or(EventData()); }

private:
    ConcurrentQueueEx<EventData> _eventDataQueue;
};
