#include "standin/web/WebQuestion.h"

#include <algorithm>
#include <charconv>

#include "engine/basics/Text.h"

namespace {
// What follows "name=" in a header, without its quotes.
std::optional<std::string> Parameter(std::string_view header, std::string_view name)
{
    for (std::string_view piece : SplitDroppingEmpty(header, ";")) {
        piece = Trim(piece);
        if (!EqualIgnoringCase(piece.substr(0, name.size()), name) || piece.substr(name.size(), 1) != "=")
            continue;
        piece.remove_prefix(name.size() + 1);
        if (piece.size() >= 2 && piece.front() == '"' && piece.back() == '"')
            piece = piece.substr(1, piece.size() - 2);
        return std::string(piece);
    }
    return std::nullopt;
}

WebPart ReadPart(std::string_view text)
{
    WebPart part;
    const size_t end = text.find("\r\n\r\n");
    if (end == std::string_view::npos)
        return part;
    for (const std::string_view line : SplitDroppingEmpty(text.substr(0, end), "\r\n")) {
        const size_t colon = std::min(line.find(':'), line.size() - 1);
        const std::string_view name = line.substr(0, colon), value = Trim(line.substr(colon + 1));
        if (EqualIgnoringCase(name, "Content-Disposition")) {
            part.Name = Parameter(value, "name").value_or("");
            part.FileName = Parameter(value, "filename");
        } else if (EqualIgnoringCase(name, "Content-Type")) {
            part.ContentType = value;
        }
    }
    part.Value = text.substr(end + 4);
    return part;
}
} // namespace

std::string DecodeAddress(std::string_view text)
{
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t value = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, value, 16).ptr == digits + 2) {
            decoded += char(value);
            i += 2;
        } else {
            decoded += text[i];
        }
    }
    return decoded;
}

const std::string* WebQuestion::Header(std::string_view name) const
{
    for (const auto& [known, value] : Headers) {
        if (EqualIgnoringCase(known, name))
            return &value;
    }
    return nullptr;
}

const WebPart* WebQuestion::Part(std::string_view name) const
{
    const auto found = std::find_if(Parts.begin(), Parts.end(), [&](const WebPart& part) { return part.Name == name; });
    return found == Parts.end() ? nullptr : &*found;
}

void WebQuestion::ReadParts()
{
    const std::string type = Header("Content-Type") ? *Header("Content-Type") : "";
    if (type.starts_with("application/x-www-form-urlencoded")) {
        std::string fields = Body;
        std::replace(fields.begin(), fields.end(), '+', ' ');
        for (const std::string_view field : SplitDroppingEmpty(fields, "&")) {
            const size_t equals = std::min(field.find('='), field.size());
            const std::string_view value = field.substr(std::min(equals + 1, field.size()));
            Parts.push_back({ DecodeAddress(field.substr(0, equals)), DecodeAddress(value) });
        }
    } else if (type.starts_with("multipart/form-data")) {
        const std::string boundary = "\r\n--" + Parameter(type, "boundary").value_or("");
        const std::string body = "\r\n" + Body;
        const auto pieces = SplitKeepingEmpty(body, boundary);
        for (size_t i = 1; i + 1 < pieces.size(); ++i) // before the first and after the last lies nothing
            Parts.push_back(ReadPart(pieces[i]));
    }
}
