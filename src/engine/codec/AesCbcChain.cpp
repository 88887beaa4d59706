#include "engine/codec/AesCbcChain.h"
#include <algorithm>
#include <openssl/evp.h>
#include <stdexcept>

namespace {
const uint8_t* Checked(ByteView bytes)
{
    if (bytes.size() != AesCbcChain::kBlock)
        throw std::invalid_argument("the key and the initialisation vector have 16 bytes");
    return bytes.data();
}
} // namespace

AesCbcChain::AesCbcChain(Direction direction, ByteView key, ByteView vector)
    : _direction(direction)
    , _context(EVP_aes_128_cbc(), Checked(key), Checked(vector), direction == Direction::Encrypt)
{
    std::copy(vector.begin(), vector.end(), _vector.begin());
}

Bytes AesCbcChain::Run(ByteView body)
{
    _context.Restart(_vector.data());
    Bytes result = _context.Run(body);
    const ByteView cipher = _direction == Direction::Encrypt ? result : body;
    std::copy(cipher.end() - kBlock, cipher.end(), _vector.begin());
    return result;
}
