#pragma once
#include <string>
#include <string_view>

#include "engine/codec/DesCbc.h"

namespace Kuv::Common {
// Enciphers bytes, and text as Base64, under one key. Several threads may use it at once, but not while SetKey runs.
// Text that was not enciphered with this key throws.
class DESCrypt {
public:
    static constexpr size_t kMaxKeyLength = DesCbc::kKeyLength;

    // False for a key of another length; the old one stays. Until the first key it is eight zero bytes.
    bool SetKey(ByteView key);

    Bytes Encrypt(ByteView plain) const { return _cipher.Encrypt(plain); }
    std::string Encrypt(std::string_view plain) const;

    Bytes Decrypt(ByteView cipher) const { return _cipher.Decrypt(cipher); }
    // Without white space at both ends.
    std::string Decrypt(std::string_view base64) const;

private:
    DesCbc _cipher { Bytes(kMaxKeyLength) };
};
} // namespace Kuv::Common
