/*
 * Passes each call on to a shared OpenSocket, which does the work. That one is either made new on
 * the current IoThreads or handed over already accepted.
 */
#include "engine/net/TcpSocket.h"

#include "engine/net/IoThreads.h"
#include "engine/net/OpenSocket.h"

TcpSocket::TcpSocket()
    : _socket(OpenSocket::Make(IoThreads::Current()))
{
}

TcpSocket::TcpSocket(std::shared_ptr<OpenSocket> accepted)
    : _socket(std::move(accepted))
{
}

// Closes outright, since another holder of the shared pointer could keep the OpenSocket alive
// after this object is gone.
TcpSocket::~TcpSocket() { _socket->Close(); }

bool TcpSocket::Connect(const std::shared_ptr<SocketOperation>& operation) { return _socket->Connect(operation); }
bool TcpSocket::Receive(const std::shared_ptr<SocketOperation>& operation) { return _socket->Receive(operation); }
bool TcpSocket::Send(const std::shared_ptr<SocketOperation>& operation) { return _socket->Send(operation); }
bool TcpSocket::Accept(const std::shared_ptr<SocketOperation>& operation) { return _socket->Accept(operation); }
SocketError TcpSocket::Listen(uint16_t port, int backlog) { return _socket->Listen(port, backlog); }
IpEndPoint TcpSocket::LocalEndPoint() const { return _socket->LocalEndPoint(); }
void TcpSocket::Shutdown() { _socket->Shutdown(); }
void TcpSocket::Close() { _socket->Close(); }
