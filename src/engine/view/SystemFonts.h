#pragma once
#include <string>
#include <vector>

#include "engine/view/Font.h"

// The machine's own fonts, for letters that content has none for.
class SystemFonts {
public:
    // Beside the frames, once for each letter. When there is one, every text is laid out anew.
    void LookFor(char32_t letter);
    std::vector<Asset<Font>> Found;

private:
    void Begin();

    std::u32string _known; // letters that were looked for
    std::u32string _next; // those of this frame
};
