#pragma once
#include <optional>
#include <string>
#include <sys/types.h>

// A window in which the player picks a picture, while the game goes on. Its end closes the window.
class FileChooser {
public:
    FileChooser(); // throws when the machine has none
    ~FileChooser();
    FileChooser(const FileChooser&) = delete;

    // The picture's path, or an empty text when none was picked. None while the window is open.
    std::optional<std::string> Result();

private:
    pid_t _process = -1;
    int _output = -1;
    std::string _text;
};
