#pragma once
#include <cstdint>
#include <memory>

#include "engine/net/ConcurrentMap.h"

namespace Kuv::Net {
class AcceptSession;

// The connected sessions of a server by their id. Ids begin at 2, and one in use is not given again. Any thread.
class TokenDictionary {
public:
    void Add(const std::shared_ptr<AcceptSession>& session); // gives it its id
    bool Del(const AcceptSession& session);
    std::shared_ptr<AcceptSession> Find(uint32_t sid) const { return _sessions.Find(sid).value_or(nullptr); }
    std::vector<std::shared_ptr<AcceptSession>> Sessions() const;

private:
    uint32_t GenSid();

    ConcurrentMap<uint32_t, std::shared_ptr<AcceptSession>> _sessions;
    std::mutex _mutex;
    uint32_t _lastGenNum = 1;
};
} // namespace Kuv::Net
