#include "standin/web/PhotoFolder.h"

#include <fstream>
#include <random>

namespace {
constexpr size_t kLargest = 4 << 20;
constexpr int kNameLength = 24;
constexpr std::string_view kDigits = "0123456789abcdef", kEnding = ".png";

bool IsPng(std::string_view file)
{
    return file.starts_with("\x89PNG\r\n\x1a\n") && file.substr(0, 16).ends_with("IHDR")
        && file.ends_with("IEND\xae\x42\x60\x82");
}

std::string NewName()
{
    std::random_device source;
    std::string name;
    while (name.size() < kNameLength)
        name += kDigits[source() % kDigits.size()];
    return name + std::string(kEnding);
}
} // namespace

PhotoFolder::PhotoFolder(std::filesystem::path folder)
    : _folder(std::move(folder))
{
    if (!_folder.empty())
        std::filesystem::create_directories(_folder);
}

void PhotoFolder::ServeOn(WebServer& server)
{
    server.ServeFolder("/photo", _folder);
    server.Script("/upload", [this](const WebQuestion& question) { return Take(question); });
}

bool PhotoFolder::Has(const std::string& name) const
{
    return !_folder.empty() && name.size() == kNameLength + kEnding.size()
        && name.find_first_not_of(kDigits) == kNameLength && std::filesystem::exists(_folder / name);
}

WebAnswer PhotoFolder::Take(const WebQuestion& upload) const
{
    const WebPart* const photo = upload.Part("profile_img");
    if (!photo || !upload.Part("unique_id"))
        return { .Body = "[ERROR] The form lacks a field." };
    if (photo->Value.size() > kLargest || !IsPng(photo->Value) || _folder.empty())
        return { .Body = "[ERROR] This is no photo." };
    const std::string name = NewName();
    std::ofstream file(_folder / name, std::ios::binary);
    file << photo->Value;
    file.close();
    return { .Body = file ? "[OK] " + name : "[ERROR] The photo can't be stored." };
}
