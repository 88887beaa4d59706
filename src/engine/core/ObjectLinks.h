#pragma once
#include "engine/core/Content.h"
#include "engine/core/ObjectTemplate.h"

// Finds in an object file what its links and calls name. One that leads nowhere fails the reader.
class ObjectLinks {
public:
    ObjectLinks(const ObjectTemplate& file, FileReader& reader)
        : _file(file)
        , _reader(reader)
    {
    }

    // The object that holds them, from which paths go; "/" is the file's top element.
    int Holder = 0;

    int FindObject(std::string_view path) const;
    int FindComponent(std::string_view path, std::string_view type) const;
    // By "path", or by "path:Type" where several fit.
    int FindComponent(std::string_view path, FileReader::Fits fits) const;
    // "path:Type.Operation(first, second)", several parted by ";".
    std::vector<FileReader::Target> ReadCalls(std::string_view text) const;

private:
    int FindChild(int parent, std::string_view name) const;
    FileReader::Target ReadCall(std::string_view call) const;
    std::vector<std::string_view> ReadArguments(std::string_view call) const;

    const ObjectTemplate& _file;
    FileReader& _reader;
};
