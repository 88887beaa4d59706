#pragma once
#include <memory>

#include "engine/basics/Bytes.h"

struct evp_cipher_st;
struct evp_cipher_ctx_st;

// One cipher of the library with its state, which is wiped at the end. Failures throw.
class CipherContext {
public:
    CipherContext(const evp_cipher_st* cipher, const uint8_t* key, const uint8_t* vector, bool encrypt);

    // A whole message, with its padding.
    Bytes Run(ByteView input);
    // Whole blocks, as many as the input has, chained to those before them. The output may lie where the input does.
    void Continue(ByteView blocks, uint8_t* output);

private:
    struct Free {
        void operator()(evp_cipher_ctx_st* context) const;
    };
    std::unique_ptr<evp_cipher_ctx_st, Free> _context;
    bool _pads = true;
};
