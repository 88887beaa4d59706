#pragma once
#include <memory>
#include <string>

#include "engine/basics/Bytes.h"

struct evp_md_ctx_st;

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string Md5(ByteView data);

// The same for data that comes piece by piece.
class Md5Sum {
public:
    Md5Sum();
    void Add(ByteView piece);
    std::string Finish(); // once

private:
    struct Free {
        void operator()(evp_md_ctx_st* context) const;
    };
    std::unique_ptr<evp_md_ctx_st, Free> _context;
};
