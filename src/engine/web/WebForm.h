#pragma once
#include <string>
#include <vector>

#include "engine/basics/Bytes.h"

// The fields of a POST, sent in the order in which they were added: as multipart data when one of them is binary,
// url-encoded otherwise.
class WebForm {
public:
    struct Field {
        std::string Name;
        Bytes Value;
        bool IsBinary = false;
        std::string FileName, ContentType; // of a binary field
    };

    void AddText(std::string name, std::string_view text);
    void AddBinary(
        std::string name, Bytes data, std::string fileName, std::string contentType = "application/octet-stream");

    const std::vector<Field>& Fields() const { return _fields; }
    bool HasBinary() const;
    std::string UrlEncoded() const;

private:
    std::vector<Field> _fields;
};
