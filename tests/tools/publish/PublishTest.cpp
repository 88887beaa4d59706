#include "tools/publish/Publish.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/basics/Text.h"
#include "engine/codec/Base64.h"
#include "engine/codec/DesCbc.h"
#include "engine/codec/Md5.h"
#include "engine/core/Bundle.h"
#include "engine/files/Files.h"

namespace {
class PublishTest : public testing::Test {
protected:
    ~PublishTest() override { Files::DeleteTree(root); }
    void Pack(const std::string& name, const std::string& objectFile) const
    {
        const std::string file = root + "/packed/" + name + ".bundle";
        Files::CreateFolder(std::filesystem::path(file).parent_path());
        Files::WriteText(file, Bundle::Write(name, { { "file", "xml", objectFile } }));
    }
    std::string Read(const std::string& name) const
    {
        return std::string(AsText(Files::ReadAll(root + "/server/1_2/Android/" + name)));
    }

    const std::string root = std::filesystem::temp_directory_path() / ("publish-" + std::to_string(getpid()));
};

TEST_F(PublishTest, ListsBundlesWithAllThatTheyNeed)
{
    Pack("base/object", "<object from=\"base/widget/button\"><Label font='Font/Lato'/></object>");
    Pack("base/widget",
        "<Sprite atlas=\"base/texture/atlas_common\"/><Button click=\"../a:Popup.Open(base/object/x)\"/>");
    Pack("base/texture", "<Atlas/>");
    Pack("builtin", "<object/>");
    PublishContent({ .Packed = root + "/packed", .Folder = root + "/server", .Version = "1.2", .Key = "12345678" });

    const std::string list = Read("_dlcdata.txt");
    const size_t lineEnd = list.find('\n');
    EXPECT_EQ(list.substr(0, lineEnd), "1.2");
    const Bytes body = DesCbc(AsBytes("12345678")).Decrypt(FromBase64(list.substr(lineEnd)));
    const auto lines = SplitKeepingEmpty(AsText(body), "\n");
    ASSERT_EQ(lines.size(), 6u);
    const std::vector<std::pair<std::string, std::string>> needed {
        { "base/object", "base/texture;base/widget" },
        { "base/texture", "" },
        { "base/widget", "base/object;base/texture" },
    };
    for (size_t i = 0; i < needed.size(); ++i) {
        const auto fields = SplitKeepingEmpty(lines[i + 2], ":");
        ASSERT_EQ(fields.size(), 9u);
        EXPECT_EQ(fields[0], needed[i].first);
        EXPECT_EQ(fields[4], Md5(AsBytes(Read(std::string(fields[1])))));
        EXPECT_EQ(fields[7], needed[i].second);
    }
}
} // namespace
