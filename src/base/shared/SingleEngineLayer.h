#pragma once
#include "engine/core/Content.h"
#include "engine/core/Layers.h"

// One layer that a camera draws. Object files write it by its name, as "common".
class SingleEngineLayer {
public:
    int LayerIndex() const { return m_LayerIndex; }
    // Anything but 1 to 31 changes nothing.
    void Set(int index)
    {
        if (index >= 1 && index <= 31)
            m_LayerIndex = index;
    }
    uint32_t Mask() const { return 1u << m_LayerIndex; }

private:
    int m_LayerIndex = 0;
};

template <> struct Content<SingleEngineLayer> : PlainContent<SingleEngineLayer> {
    static SingleEngineLayer Read(std::string_view text, const FileReader& reader)
    {
        const auto index = Layers::Find(text);
        if (!index)
            reader.Fail("there is no layer \"" + std::string(text) + "\"");
        SingleEngineLayer layer;
        layer.Set(*index);
        return layer;
    }
};
