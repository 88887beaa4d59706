#include "engine/codec/DesCbc.h"

#include <algorithm>
#include <openssl/evp.h>
#include <stdexcept>

#include "engine/codec/CipherContext.h"

DesCbc::DesCbc(ByteView key)
{
    if (key.size() != kKeyLength)
        throw std::invalid_argument("a DES key has 8 bytes");
    std::copy(key.begin(), key.end(), _key.begin());
}

Bytes DesCbc::Encrypt(ByteView plain) const { return Run(plain, true); }
Bytes DesCbc::Decrypt(ByteView cipher) const { return Run(cipher, false); }

Bytes DesCbc::Run(ByteView input, bool encrypt) const
{
    // The library offers single DES only with old algorithms switched on; triple DES with one key is the same.
    uint8_t keys[3 * kKeyLength];
    for (uint8_t* place = keys; place != std::end(keys);)
        place = std::copy(_key.begin(), _key.end(), place);
    return CipherContext(EVP_des_ede3_cbc(), keys, _key.data(), encrypt).Run(input);
}
