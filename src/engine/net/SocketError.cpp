/*
 * Translates system error numbers into SocketError values, and those into names, with one table
 * for both directions. Each function walks the table from the top and takes the first match.
 * ECONNRESET, for example, becomes ConnectionReset, which has the value 10054 and prints as that
 * name.
 */
#include "engine/net/SocketError.h"

#include <cerrno>

namespace {
struct Entry {
    int System;
    SocketError Error;
    const char* Name;
};

// A system number may stand here once, for a second row would never be reached. An error may have
// several rows, as EACCES and EPERM share AccessDenied; they must carry the same name, since
// ToText stops at the first.
constexpr Entry kEntries[] = {
    { 0, SocketError::Success, "Success" },
    { ECANCELED, SocketError::OperationAborted, "OperationAborted" },
    { EINTR, SocketError::Interrupted, "Interrupted" },
    { EACCES, SocketError::AccessDenied, "AccessDenied" },
    { EPERM, SocketError::AccessDenied, "AccessDenied" },
    { EINVAL, SocketError::InvalidArgument, "InvalidArgument" },
    { EMFILE, SocketError::TooManyOpenSockets, "TooManyOpenSockets" },
    { ENFILE, SocketError::TooManyOpenSockets, "TooManyOpenSockets" },
    { EAGAIN, SocketError::WouldBlock, "WouldBlock" },
    { EINPROGRESS, SocketError::InProgress, "InProgress" },
    { EALREADY, SocketError::AlreadyInProgress, "AlreadyInProgress" },
    { ENOTSOCK, SocketError::NotSocket, "NotSocket" },
    { EBADF, SocketError::NotSocket, "NotSocket" },
    { EADDRINUSE, SocketError::AddressAlreadyInUse, "AddressAlreadyInUse" },
    { EADDRNOTAVAIL, SocketError::AddressNotAvailable, "AddressNotAvailable" },
    { ENETDOWN, SocketError::NetworkDown, "NetworkDown" },
    { ENETUNREACH, SocketError::NetworkUnreachable, "NetworkUnreachable" },
    { ENETRESET, SocketError::NetworkReset, "NetworkReset" },
    { ECONNABORTED, SocketError::ConnectionAborted, "ConnectionAborted" },
    { ECONNRESET, SocketError::ConnectionReset, "ConnectionReset" },
    { ENOBUFS, SocketError::NoBufferSpaceAvailable, "NoBufferSpaceAvailable" },
    { ENOMEM, SocketError::NoBufferSpaceAvailable, "NoBufferSpaceAvailable" },
    { EISCONN, SocketError::IsConnected, "IsConnected" },
    { ENOTCONN, SocketError::NotConnected, "NotConnected" },
    { EPIPE, SocketError::Shutdown, "Shutdown" },
    { ETIMEDOUT, SocketError::TimedOut, "TimedOut" },
    { ECONNREFUSED, SocketError::ConnectionRefused, "ConnectionRefused" },
    { EHOSTDOWN, SocketError::HostDown, "HostDown" },
    { EHOSTUNREACH, SocketError::HostUnreachable, "HostUnreachable" },
};
} // namespace

SocketError ToSocketError(const std::error_code& error)
{
    // Only the number is compared, not the category, so the code passed in must carry an errno
    // value.
    for (const Entry& entry : kEntries) {
        if (entry.System == error.value())
            return entry.Error;
    }
    return SocketError::SocketError;
}

std::string ToText(SocketError error)
{
    for (const Entry& entry : kEntries) {
        if (entry.Error == error)
            return entry.Name;
    }
    // SocketError::SocketError has no row and ends here, as does a value added to the enum but not
    // to the table.
    return "SocketError";
}
