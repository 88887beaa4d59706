#pragma once
#include <array>

#include "engine/basics/Bytes.h"

// DES in CBC mode with PKCS7 padding, where the key is the initialisation vector as well.
// Several threads may use one object at once.
class DesCbc {
public:
    static constexpr size_t kKeyLength = 8;

    explicit DesCbc(ByteView key); // throws unless it has kKeyLength bytes

    Bytes Encrypt(ByteView plain) const;
    Bytes Decrypt(ByteView cipher) const; // throws on a wrong length or padding

private:
    Bytes Run(ByteView input, bool encrypt) const;

    std::array<uint8_t, kKeyLength> _key;
};
