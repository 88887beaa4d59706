#include "engine/codec/Md5.h"

#include <openssl/evp.h>
#include <stdexcept>

std::string Md5(ByteView data)
{
    Md5Sum sum;
    sum.Add(data);
    return sum.Finish();
}

Md5Sum::Md5Sum()
    : _context(EVP_MD_CTX_new())
{
    if (!_context || !EVP_DigestInit_ex(_context.get(), EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
}

void Md5Sum::Free::operator()(evp_md_ctx_st* context) const { EVP_MD_CTX_free(context); }
void Md5Sum::Add(ByteView piece) { EVP_DigestUpdate(_context.get(), piece.data(), piece.size()); }

std::string Md5Sum::Finish()
{
    uint8_t digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(_context.get(), digest, &length);
    std::string text;
    for (const uint8_t byte : ByteView(digest, length)) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
