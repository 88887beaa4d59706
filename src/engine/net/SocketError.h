#pragma once
#include <string>
#include <system_error>

// How a socket operation ended. The log prints the names, and some of the numbers choose its level.
enum class SocketError {
    SocketError = -1, // anything that has no name of its own
    Success = 0,
    OperationAborted = 995, // the socket was closed here
    Interrupted = 10004,
    AccessDenied = 10013,
    InvalidArgument = 10022,
    TooManyOpenSockets = 10024,
    WouldBlock = 10035,
    InProgress = 10036,
    AlreadyInProgress = 10037,
    NotSocket = 10038,
    AddressAlreadyInUse = 10048,
    AddressNotAvailable = 10049,
    NetworkDown = 10050,
    NetworkUnreachable = 10051,
    NetworkReset = 10052,
    ConnectionAborted = 10053,
    ConnectionReset = 10054,
    NoBufferSpaceAvailable = 10055,
    IsConnected = 10056,
    NotConnected = 10057,
    Shutdown = 10058,
    TimedOut = 10060,
    ConnectionRefused = 10061,
    HostDown = 10064,
    HostUnreachable = 10065,
};

SocketError ToSocketError(const std::error_code& error);
std::string ToText(SocketError error);
