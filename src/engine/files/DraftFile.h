#pragma once
#include <string>

#include "engine/basics/Bytes.h"

// A file that arrives piece by piece and takes its place when it is whole; a folder in that place is put aside.
// Unfinished, it goes again. Failures throw.
class DraftFile {
public:
    explicit DraftFile(std::string path);
    ~DraftFile();
    DraftFile(const DraftFile&) = delete;

    void Add(ByteView piece);
    void Flush(); // onto the disk: what is there survives a loss of power
    void Finish();

private:
    int Open() const;

    const std::string _path;
    std::string _draft;
    int _file = -1;
};
