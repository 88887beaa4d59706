#pragma once
#include <memory>
#include <string>
#include <string_view>

// The bytes of a file; copies share them. What lies in a bundle isn't read into memory: the system brings its pages
// when they are needed, and takes them back when memory is short.
class FileBytes {
public:
    FileBytes() = default;
    FileBytes(std::string bytes)
    {
        const auto held = std::make_shared<const std::string>(std::move(bytes));
        *this = FileBytes(*held, held);
    }
    FileBytes(const char* text)
        : FileBytes(std::string(text))
    {
    }
    FileBytes(std::string_view bytes, std::shared_ptr<const void> holder)
        : _bytes(bytes)
        , _holder(std::move(holder))
    {
    }

    std::string_view View() const { return _bytes; }
    operator std::string_view() const { return _bytes; }
    size_t Size() const { return _bytes.size(); }
    // A part, which holds the whole.
    FileBytes Part(size_t begin, size_t size) const { return { _bytes.substr(begin, size), _holder }; }

private:
    std::string_view _bytes;
    std::shared_ptr<const void> _holder;
};
