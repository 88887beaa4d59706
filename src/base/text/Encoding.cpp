/*
 * Runs text through SDL's iconv in pieces of up to 1024 bytes and joins the results.
 */
#include "base/text/Encoding.h"

#include <SDL_stdinc.h>
#include <memory>
#include <stdexcept>
#include <type_traits>

std::string Recode(std::string_view text, const std::string& from, const std::string& to)
{
    const auto close = [](SDL_iconv_t converter) { SDL_iconv_close(converter); };
    const SDL_iconv_t opened = SDL_iconv_open(to.c_str(), from.c_str());
    if (opened == SDL_iconv_t(-1))
        throw std::runtime_error("no way from " + from + " to " + to);
    // From here on the converter is closed on every way out, exceptions included.
    const std::unique_ptr<std::remove_pointer_t<SDL_iconv_t>, decltype(close)> converter(opened, close);

    std::string result;
    const char* source = text.data();
    size_t left = text.size();
    while (left > 0) {
        char piece[1024];
        char* target = piece;
        size_t room = sizeof piece;
        // The call moves source on and lowers left, so each round resumes where the last one
        // stopped.
        const size_t said = SDL_iconv(converter.get(), &source, &left, &target, &room);
        result.append(piece, sizeof piece - room);
        // SDL_ICONV_E2BIG only means that the piece is full; the next round brings an empty one.
        if (said == SDL_ICONV_EILSEQ || said == SDL_ICONV_EINVAL || said == SDL_ICONV_ERROR)
            throw std::runtime_error("not all of the text can be turned from " + from + " into " + to);
    }
    return result;
}
