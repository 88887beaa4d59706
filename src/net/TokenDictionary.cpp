/*
 * Gives each session an id and stores it under that id; the id is also written into the session,
 * which is how Del finds the entry again.
 */
#include "net/TokenDictionary.h"

#include <limits>

#include "net/AcceptSession.h"

namespace Kuv::Net {
void TokenDictionary::Add(const std::shared_ptr<AcceptSession>& session)
{
    session->SID = GenSid();
    _sessions.Add(session->SID, session);
}

bool TokenDictionary::Del(const AcceptSession& session) { return _sessions.Remove(session.SID); }

std::vector<std::shared_ptr<AcceptSession>> TokenDictionary::Sessions() const
{
    std::vector<std::shared_ptr<AcceptSession>> sessions;
    for (auto& [sid, session] : _sessions.Entries())
        sessions.push_back(std::move(session));
    return sessions;
}

uint32_t TokenDictionary::GenSid()
{
    const std::lock_guard lock(_mutex);
    // After 4294967295 comes 2 again, and ids that long-lived sessions still hold are stepped
    // over.
    do
        _lastGenNum = _lastGenNum == std::numeric_limits<uint32_t>::max() ? 2 : _lastGenNum + 1;
    while (_sessions.Contains(_lastGenNum));
    return _lastGenNum;
}
} // namespace Kuv::Net
