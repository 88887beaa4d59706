/*
 * Holds one DES-CBC cipher, which SetKey replaces as a whole; the text overloads wrap the byte
 * ones in Base64.
 */
#include "base/text/DESCrypt.h"

#include "engine/basics/Text.h"
#include "engine/codec/Base64.h"

namespace Kuv::Common {
bool DESCrypt::SetKey(ByteView key)
{
    if (key.size() != kMaxKeyLength)
        return false;
    _cipher = DesCbc(key);
    return true;
}

std::string DESCrypt::Encrypt(std::string_view plain) const { return ToBase64(Encrypt(AsBytes(plain))); }

std::string DESCrypt::Decrypt(std::string_view base64) const
{
    const Bytes plain = Decrypt(FromBase64(base64));
    // Blanks that the plain text had at its own ends go too.
    return std::string(Trim(AsText(plain)));
}
} // namespace Kuv::Common
