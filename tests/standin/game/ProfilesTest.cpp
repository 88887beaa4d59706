#include <filesystem>

#include "protocol/Command.h"
#include "protocol/RankingMessages.h"
#include "protocol/ShopMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "tests/standin/game/StandInTest.h"

namespace {
class ProfilesTest : public StandInTest {
protected:
    ProfilesTest()
    {
        Keep(game, renamed);
        Keep(game, photo);
        Keep(game, sold);
        Keep(game, item);
        Keep(game, paid);
        game.packetHandler->RegisterDispatcher(
            uint32_t(Command::CHANGE_ACHIEVEMENT), [this](const Kuv::Net::NetCommand& command) {
                const auto change = HoldemRecvPacket<Notify::ChangeAchievement>::Parse(command);
                achievements[Feat(change.Achievement->AchievementIdx)] = *change.Achievement;
            });
        Keep(game, all);
        std::filesystem::remove_all(folder);
    }
    ~ProfilesTest() override { std::filesystem::remove_all(folder); }

    const std::string folder = testing::TempDir() + "standin-photos-" + std::to_string(getpid());
    std::optional<Response::ChangeName> renamed;
    std::optional<Response::SaveProfilePhotoType> photo;
    std::optional<Response::ResalePropertyItem> sold;
    std::optional<Notify::InventoryItemInfo> item;
    std::optional<Response::GetAchievementReward> paid;
    std::map<Feat, Struct::AchievementData> achievements; // those that have changed
    std::optional<Notify::AchievementList> all;
};

TEST_F(ProfilesTest, NamesBelongToOne)
{
    StandIn servers;
    LogIn(servers);
    const std::pair<const char*, ResultCode> kNames[] = {
        { "Ada", ResultCode::Success },
        { " ", ResultCode::InvalidLength },
        { "Hubert Blaine Wolfeschlegelsteinhausenbergerdorff Senior", ResultCode::InvalidLength },
        { "juniper", ResultCode::AlreadyExists }, // a regular here
        { "ada", ResultCode::Success },
    };
    for (const auto& [name, result] : kNames) {
        Send(game, Request::ChangeName { name });
        EXPECT_EQ(renamed->Result, Code(result)) << name;
    }
}

TEST_F(ProfilesTest, OnlyUploadedPhotosAreTaken)
{
    const std::string png = "\x89PNG\r\n\x1a\n"
                            "1234IHDR…IEND\xae\x42\x60\x82";
    const auto upload = [](const PhotoFolder& photos, const std::string& file) {
        WebQuestion question;
        question.Parts = { { "profile_img", file, "me.png", "" }, { "unique_id", "7", {}, "" } };
        return photos.Take(question).Body;
    };
    std::string name;
    {
        StandIn servers({ .Photos = folder });
        EXPECT_TRUE(upload(servers.Photos(), "GIF89a").starts_with("[ERROR]"));
        const std::string answer = upload(servers.Photos(), png);
        ASSERT_TRUE(answer.starts_with("[OK] "));
        name = answer.substr(5);
    }
    StandIn servers({ .Photos = folder }); // they outlast a run
    LogIn(servers);
    for (const auto& [url, result] : { std::pair(name, ResultCode::Success), { "../" + name, ResultCode::NotExistData },
             { "another.png", ResultCode::NotExistData } }) {
        Send(game, Request::SaveProfilePhotoType { uint16_t(AvatarType::Custom), url });
        EXPECT_EQ(photo->Result, Code(result)) << url;
    }
}

TEST_F(ProfilesTest, AThingIsBoughtBackOnce)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    servers.ForEachPlayer([&](Player& player) { servers.GiveItem(player.Account.Uid(), 101); });
    const uint16_t slot = 1;
    for (const auto& [where, what, result] : { std::tuple(slot, 102u, ResultCode::InvalidItemSlot),
             { slot, 101u, ResultCode::Success }, { slot, 101u, ResultCode::InvalidItemSlot } }) {
        bankroll.reset();
        Send(game, Request::ResalePropertyItem { where, what });
        EXPECT_EQ(sold->Result, Code(result));
        EXPECT_EQ(bankroll ? bankroll->ChangeAmount : 0, result == ResultCode::Success ? 25000u : 0u);
    }
    EXPECT_EQ(item->SlotItemInfo->ItemIndex, 0u);
}

TEST_F(ProfilesTest, AnAchievementIsPaidOnce)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    EXPECT_EQ(all->Achievement.size(), 12u);
    const auto claim = [&](uint16_t achievement) {
        Send(game, Request::GetAchievementReward { achievement });
        return ResultCode(paid->Result);
    };
    EXPECT_EQ(claim(99), ResultCode::NotExistData);
    EXPECT_EQ(claim(uint16_t(Feat::AllinWon)), ResultCode::NotYet);
    servers.ForEachPlayer([](Player& player) { player.Account.Achievements[Feat::AllinWon] = 12; });
    app.Step(0.1);
    const Struct::AchievementData& reached = achievements[Feat::AllinWon];
    EXPECT_EQ(reached.State, uint16_t(AchievementStates::Claim));
    EXPECT_EQ(reached.CurrentValue, 10u);
    bankroll.reset();
    EXPECT_EQ(claim(uint16_t(Feat::AllinWon)), ResultCode::Success);
    EXPECT_EQ(bankroll->ChangeAmount, 5000u);
    EXPECT_EQ(reached.State, uint16_t(AchievementStates::Complete));
    EXPECT_EQ(claim(uint16_t(Feat::AllinWon)), ResultCode::NotExistData);
}
} // namespace
