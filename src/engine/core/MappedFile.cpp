/*
 * Maps a whole file read-only and gives its bytes a shared holder, which unmaps the pages with the
 * last copy.
 */
#include "engine/core/MappedFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

FileBytes MapFile(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status { };
    FileBytes bytes;
    // A mapping can't have length zero, so an empty file ends like a missing one.
    if (file >= 0 && fstat(file, &status) == 0 && status.st_size > 0) {
        const auto size = size_t(status.st_size);
        void* const pages = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
        if (pages != MAP_FAILED) {
            const std::shared_ptr<const void> holder(pages, [size](void* mapped) { munmap(mapped, size); });
            bytes = { std::string_view(static_cast<const char*>(pages), size), holder };
        }
    }
    if (file >= 0)
        close(file);
    return bytes;
}
