#pragma once
#include <optional>

#include "engine/web/WebForm.h"

// The fields of a POST, in the order in which they were added. Without any the request is a GET.
class WWWRequestForm {
public:
    void AddField(std::string fieldName, std::string_view data);
    void AddField(std::string fieldName, int32_t data) { AddField(std::move(fieldName), std::to_string(data)); }
    void AddBinaryData(std::string fieldName, Bytes data, std::string fileName);
    void AddBinaryData(std::string fieldName, Bytes data, std::string fileName, std::string mimeType);

    std::optional<WebForm> form;
};
