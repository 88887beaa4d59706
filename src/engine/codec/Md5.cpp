#include "engine/codec/Md5.h"

#include <openssl/evp.h>
#include <stdexcept>

std::string Md5(ByteView data)
{
    uint8_t digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &length, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    std::string text;
    for (const uint8_t byte : ByteView(digest, length)) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
