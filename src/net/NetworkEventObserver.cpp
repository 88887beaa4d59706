/*
 * Carries a client's events over to another thread by adding to each event a handler that only
 * puts a record into a queue. Pop takes the records out again in the order they came. Watch has to
 * run before the client starts, or earlier events are missed.
 */
#include "net/NetworkEventObserver.h"

std::shared_ptr<NetworkEventObserver> NetworkEventObserver::Watch(Kuv::Net::CommandClient& client)
{
    const auto observer = std::make_shared<NetworkEventObserver>();
    const auto record = [&](Kuv::Net::TcpServer::NetEvent& event, NetworkEventType type) {
        // The observer is captured by value: these copies of the pointer keep it alive as long as
        // the client's events hold their handlers.
        event.Add([observer, type](int data, const auto& session) {
            observer->_eventDataQueue.Enqueue({ type, data, session });
        });
    };
    record(client.OnConnect, NetworkEventType::Connect);
    record(client.OnApprove, NetworkEventType::Approve);
    record(client.OnDisconnect, NetworkEventType::Disconnect);
    record(client.OnStart, NetworkEventType::Start);
    record(client.OnStop, NetworkEventType::Stop);
    record(client.OnError, NetworkEventType::Error);
    record(client.OnKuvException, NetworkEventType::KuvException);
    return observer;
}
