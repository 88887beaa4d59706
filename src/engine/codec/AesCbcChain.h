#pragma once
#include "engine/basics/Bytes.h"
#include "engine/codec/CipherContext.h"

// AES-128 in CBC mode for the bodies of one direction of a link. Each body is a whole message with PKCS7 padding,
// and the last cipher block of one is the initialisation vector of the next: none may be skipped or repeated.
class AesCbcChain {
public:
    static constexpr size_t kBlock = 16; // also the length of key and vector
    enum class Direction { Encrypt, Decrypt };

    AesCbcChain(Direction direction, ByteView key, ByteView vector); // throws on a wrong length

    // The next body. Throws on a wrong length or padding; the chain is broken then.
    Bytes Run(ByteView body);
    // Into memory with room for one block more than the body, which may be the body's own. Returns the length.
    size_t Run(ByteView body, uint8_t* output);

private:
    const Direction _direction;
    CipherContext _context;
};
