/*
 * Keeps a byte string constant for the asset's whole life and reports its length, not its
 * capacity, as memory.
 */
#pragma once
#include "engine/core/Asset.h"

// A file's bytes, which may be text.
class TextAsset final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Text;
    explicit TextAsset(std::string bytes)
        : Bytes(std::move(bytes))
    {
    }
    AssetKind GetKind() const override { return Kind; }
    size_t MemorySize() const override { return Bytes.size(); }

    const std::string Bytes;
};
