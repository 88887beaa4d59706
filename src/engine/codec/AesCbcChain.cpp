/*
 * Runs each body through one lasting cipher context, so the chaining carries over from body to
 * body. Encrypting pads and then enciphers in the output buffer; decrypting deciphers first, then
 * checks the padding and leaves it out of the returned length.
 */
#include "engine/codec/AesCbcChain.h"

#include <algorithm>
#include <cstring>
#include <openssl/evp.h>
#include <stdexcept>

namespace {
// Used while the context is being built, so a wrong length throws before the cipher reads through
// the bare pointer.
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
}

Bytes AesCbcChain::Run(ByteView body)
{
    Bytes result(body.size() + kBlock);
    result.resize(Run(body, result.data()));
    return result;
}

size_t AesCbcChain::Run(ByteView body, uint8_t* output)
{
    // The padding is done here, for the cipher itself goes on from body to body.
    if (_direction == Direction::Encrypt) {
        // From 1 to 16 bytes: a body of 20 gets 12, one of 16 gets a whole block more.
        const size_t padding = kBlock - body.size() % kBlock;
        if (output != body.data())
            std::copy(body.begin(), body.end(), output);
        std::memset(output + body.size(), int(padding), padding);
        _context.Continue({ output, body.size() + padding }, output);
        return body.size() + padding;
    }
    if (body.empty() || body.size() % kBlock != 0)
        throw std::runtime_error("an encrypted body of a wrong length");
    _context.Continue(body, output);
    const uint8_t* const end = output + body.size();
    const uint8_t padding = end[-1];
    // The range is tested first, so that end - padding stays within the last block.
    if (padding == 0 || padding > kBlock
        || std::any_of(end - padding, end, [padding](uint8_t byte) { return byte != padding; }))
        throw std::runtime_error("an encrypted body with a wrong padding");
    return body.size() - padding;
}
