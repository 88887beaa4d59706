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
    Bytes result(body.size() + kBlock);
    result.resize(Run(body, result.data()));
    return result;
}

size_t AesCbcChain::Run(ByteView body, uint8_t* output)
{
    _context.Restart(_vector.data());
    if (_direction == Direction::Decrypt && body.size() >= kBlock)
        std::copy(body.end() - kBlock, body.end(), _vector.begin()); // the output may overwrite it
    const size_t length = _context.Run(body, output);
    if (_direction == Direction::Encrypt)
        std::copy_n(output + length - kBlock, kBlock, _vector.begin());
    return length;
}
