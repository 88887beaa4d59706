#pragma once
#include <functional>

#include "net/KuvCommonHead.h"

namespace Kuv::Net {
// A received packet on its way to its handler.
struct NetCommand {
    using Handler = std::function<void(const NetCommand&)>;

    ByteView Body() const { return { Param.data(), Header.BodyLength }; }
    std::string ToString() const { return ToString(Header, Unique); }
    static std::string ToString(const KuvCommonHead& header, uint32_t unique)
    {
        return "Header(" + header.ToString() + "),Unique(" + std::to_string(unique) + ")";
    }

    uint32_t Unique = 0; // the id of the session that it came from
    KuvCommonHead Header; // with the length of the plain body
    Bytes Param; // begins with the plain body
    Handler Functor;
    double ReceivedAt = 0; // real time
};
} // namespace Kuv::Net
