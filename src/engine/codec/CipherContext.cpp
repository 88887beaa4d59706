#include "engine/codec/CipherContext.h"

#include <limits>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <stdexcept>
#include <utility>

namespace {
void Check(int result, const char* failure)
{
    if (result == 1)
        return;
    ERR_clear_error();
    throw std::runtime_error(failure);
}
} // namespace

CipherContext::CipherContext(const EVP_CIPHER* cipher, const uint8_t* key, const uint8_t* vector, bool encrypt)
    : _context(EVP_CIPHER_CTX_new())
{
    Check(EVP_CipherInit_ex(_context.get(), cipher, nullptr, key, vector, encrypt), "the cipher is not available");
}

void CipherContext::Free::operator()(evp_cipher_ctx_st* context) const { EVP_CIPHER_CTX_free(context); }

Bytes CipherContext::Run(ByteView input)
{
    if (input.size() > size_t(std::numeric_limits<int>::max()) - EVP_MAX_BLOCK_LENGTH)
        throw std::length_error("the message is too long for the cipher");
    Bytes output(input.size() + EVP_MAX_BLOCK_LENGTH);
    int length = 0, last = 0;
    Check(
        EVP_CipherUpdate(_context.get(), output.data(), &length, input.data(), int(input.size())), "the cipher failed");
    Check(EVP_CipherFinal_ex(_context.get(), output.data() + length, &last),
        "not a whole message of this cipher and key: wrong length or padding");
    output.resize(size_t(length + last));
    return output;
}

void CipherContext::Continue(ByteView blocks, uint8_t* output)
{
    int length = 0;
    if (std::exchange(_pads, false))
        EVP_CIPHER_CTX_set_padding(_context.get(), 0);
    Check(EVP_CipherUpdate(_context.get(), output, &length, blocks.data(), int(blocks.size())), "the cipher failed");
}
