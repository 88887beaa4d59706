/*
 * Covers the local player's data, the download and storage of photos, the component that shows
 * them, and the button that stays locked below a level. The fixture points the photo settings at a
 * web server of its own and fixes the clock, because stored photos carry the time in their file
 * names and expire by it. Login fills MyUserData, which fetches a custom photo in the frames that
 * follow, so tests step the app before they look at the photo, the cache folder or the requests
 * that the server counted. PhotoLoaderTest adds a scene object with a UserPhotoLoader on top of
 * this.
 */
#include "client/photo/UserPhotoCache.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/ButtonLockerByLevel.h"
#include "client/player/MyUserData.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "protocol/ProfileMessages.h"
#include "standin/web/WebServer.h"
#include "tests/GameTest.h"
#include "tests/client/Settings.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
// A player with a photo server of his own.
class ProfileTest : public GameTest {
protected:
    ProfileTest()
    {
        // Settings::Set puts its own table into GameScript::globalData, so the game data is
        // created before the first setting.
        GameScript::Create();
        settings.Set("USER_PHOTO_ROOT_URL", server.Address("/photo/"));
        settings.Set("USER_PHOTO_MAX_WIDTH", "256");
        settings.Set("USER_PHOTO_CACHE_MINUTE", "60");
        settings.Set("USER_PHOTO_CACHE_FILE", "my_photo.png");
        // A photo stored now gets a name that begins with 2024-03-01_14-05.
        WallClock::Set(UtcDateTime(2024, 3, 1, 14, 5));
        me = MyUserData::Instance();
        // The three handlers write into one list, so a test can check the order across different
        // kinds of events.
        me->onUpdateUserData.Add([this] { events.push_back("data"); });
        me->onUpdateAvatar.Add([this] { events.push_back("avatar"); });
        me->onUpdatePlayStats.Add([this] { events.push_back("stats"); });
    }

    static std::string Png(int width, int height) { return Texture::Create(width, height)->EncodePng(); }

    void Login(uint64_t uid, AvatarType type = AvatarType::Default, const char* url = "", int level = 1)
    {
        Response::LoginHoldemGame data;
        data.PlayerUid = uid;
        data.AccountName = "Marlow";
        data.AvatarType = uint16_t(type);
        data.AvatarUrl = url;
        data.Bankroll = 5000;
        data.Level = uint16_t(level);
        data.Memo = "Hi";
        // Clear raises none of the three recorded events, so one Login adds exactly "data" and
        // "avatar".
        me->Clear();
        me->UpdateLoginData(data);
    }
    std::vector<std::string> CacheFiles() const
    {
        std::vector<std::string> names;
        for (const std::string& path : Files::ListFiles(setup.Folders.Data + "/PhotoCache"))
            names.push_back(Files::LastComponent(path));
        return names;
    }

    WebServer server;
    MyUserData* me = nullptr;
    std::vector<std::string> events;
    Settings settings { setup.Folders.Data };
};

TEST_F(ProfileTest, ALoginReplacesThePlayer)
{
    EXPECT_FALSE(me->IsValid());
    Login(7);
    me->UpdatePlayStats({ .winCnt = 3 });
    me->UpdateSlotTodayWinMoney(900);
    me->UpdateLevelExp(0, 0, 120, 4);
    // The login gives "data" and "avatar", the play statistics give "stats", and the slot winnings
    // and the level give one "data" each.
    EXPECT_THAT(events, ElementsAre("data", "avatar", "stats", "data", "data"));
    EXPECT_EQ(me->level(), 4);
    EXPECT_EQ(me->bankroll(), Money(5000));

    int cleared = 0;
    me->onClear.Add([&cleared] { ++cleared; });
    me->Clear();
    EXPECT_EQ(cleared, 1);
    EXPECT_FALSE(me->IsValid());
    EXPECT_EQ(me->bankroll(), Money::Zero);
    EXPECT_EQ(me->slotTodayWinMoney(), Money::Zero);
    EXPECT_EQ(me->memo(), "Hi"); // these two stay until new ones come
    EXPECT_EQ(me->playStat().winCnt, 3u);
}

TEST_F(ProfileTest, TheOwnPhotoIsDownloadedOnceAndThenKept)
{
    server.Answer("/photo/a/me.png", { .Body = Png(400, 300) });
    // This is the name set as USER_PHOTO_CACHE_FILE. The file lies outside the cache folder and
    // has to be gone after the login.
    Files::WriteText(setup.Folders.Data + "/my_photo.png", "left by the editor");
    Login(42, AvatarType::Custom, "/a/me.png");
    Step(0.5f);
    ASSERT_TRUE(me->photo());
    // The width limit is 256, and the height shrinks in proportion: 300 * 256 / 400 = 192.
    EXPECT_EQ(me->photo()->Width(), 256);
    EXPECT_EQ(me->photo()->Height(), 192);
    EXPECT_THAT(CacheFiles(), ElementsAre("2024-03-01_14-05_42.png"));
    EXPECT_FALSE(Files::Exists(setup.Folders.Data + "/my_photo.png"));

    Login(42, AvatarType::Custom, "/a/me.png");
    Step(0.5f);
    EXPECT_TRUE(me->photo());
    // The second login found the stored file, so the server was asked just once.
    EXPECT_EQ(server.Questions().size(), 1u);

    // An hour later it counts no more.
    WallClock::Set(UtcDateTime(2024, 3, 1, 15, 5));
    // The photo is now exactly 60 minutes old, which already counts as expired. The new download
    // takes the place of the old file, so one file remains.
    Login(42, AvatarType::Custom, "/a/me.png");
    Step(0.5f);
    EXPECT_EQ(server.Questions().size(), 2u);
    EXPECT_THAT(CacheFiles(), ElementsAre("2024-03-01_15-05_42.png"));
}

TEST_F(ProfileTest, AStoredPhotoThatCantBeReadIsFetchedAgain)
{
    const std::string png = Png(8, 8);
    server.Answer("/photo/me.png", { .Body = png });
    Login(42, AvatarType::Custom, "me.png");
    Step(0.5f);
    // The first login must have stored the photo, since the path is used without a check.
    const std::string stored = *UserPhotoCache::GetPhotoCachePath(42);
    // An empty file, one cut off in the middle, and one of full length whose first byte is wrong.
    for (const std::string& damaged : { std::string(), png.substr(0, png.size() / 2), "?" + png.substr(1) }) {
        Files::WriteText(stored, damaged);
        Login(42, AvatarType::Custom, "me.png");
        Step(0.5f);
        EXPECT_TRUE(me->photo()) << damaged.size();
        // At 8 pixels the picture is below the width limit, and the stored file equals the
        // server's answer byte for byte.
        EXPECT_EQ(AsText(Files::ReadAll(stored)), png);
    }
}

TEST_F(ProfileTest, AMissingPhotoIsNoPhoto)
{
    // No address at all, one that the server has no answer for, and one whose answer is not a
    // picture.
    for (const char* const address : { "", "missing.png", "broken.png" }) {
        server.Answer("/photo/broken.png", { .Body = "no picture" });
        events.clear();
        Login(1, AvatarType::Custom, address);
        Step(0.5f);
        EXPECT_FALSE(me->photo()) << address;
        // A failed attempt also counts as loaded once, so this flag tells that the waiting is
        // over, not that there is a photo.
        EXPECT_TRUE(me->isPhotoOnceLoaded()) << address;
        EXPECT_THAT(events, ElementsAre("data", "avatar")) << address;
    }
    EXPECT_THAT(CacheFiles(), IsEmpty());
}

// His photo may still be on its way when another player logs in at the same device.
TEST_F(ProfileTest, ThePhotoOfThePlayerBeforeIsNotTakenOver)
{
    server.Answer("/photo/old.png", { .Body = Png(8, 8), .Delay = std::chrono::milliseconds(100) });
    Login(1, AvatarType::Custom, "old.png");
    // One frame lets the request begin, while its answer is held back for 100 milliseconds. The
    // second player thus logs in with the first one's photo still under way, and the full second
    // afterwards gives the late answer time to arrive.
    app.StepFrame();
    Login(2);
    Step(1);
    EXPECT_FALSE(me->photo());
    EXPECT_THAT(CacheFiles(), IsEmpty());
}

TEST_F(ProfileTest, PicturesLargerThanAnyPhotoAreRefused)
{
    // This picture is 4097 pixels wide, and the next answer has (8 << 20) + 1 = 8,388,609 bytes.
    server.Answer("/photo/wide.png", { .Body = EncodePng(4097, 1, std::vector<Pixel>(4097).data(), true) });
    server.Answer("/photo/heavy.png", { .Body = std::string((8 << 20) + 1, 'x') });
    for (const char* const address : { "wide.png", "heavy.png" }) {
        Login(1, AvatarType::Custom, address);
        Step(1);
        EXPECT_FALSE(me->photo()) << address;
    }
    // Without a value, Set removes the row. The 600 pixels below then stay as they are, where a
    // limit of 256 would have reduced them.
    settings.Set("USER_PHOTO_MAX_WIDTH", {}); // no limit set
    server.Answer("/photo/fits.png", { .Body = Png(600, 10) });
    Login(1, AvatarType::Custom, "fits.png");
    Step(0.5f);
    ASSERT_TRUE(me->photo());
    EXPECT_EQ(me->photo()->Width(), 600);
}

TEST_F(ProfileTest, TheCacheKeepsTheNewestPhotoOfEachPlayer)
{
    const std::string folder = setup.Folders.Data + "/PhotoCache/";
    Files::CreateFolder(folder);
    // The clock stands at 14:05. Player 5 has photos 35 and 25 minutes old, and the newer one
    // wins. The photo of player 7 lies almost 19 hours ahead and is accepted, that of player 8 a
    // year ahead and is not.
    for (const char* const name : { "2024-03-01_13-30_5.png", "2024-03-01_13-40_5.png", "2024-03-01_13-05_6.png",
             "2024-03-02_09-00_7.png", "2025-03-01_13-40_8.png", "notes.txt", "0123456789abcdefghijkl.png" })
        Files::WriteText(folder + name, name);
    EXPECT_EQ(UserPhotoCache::GetPhotoCachePath(5), folder + "2024-03-01_13-40_5.png");
    EXPECT_EQ(UserPhotoCache::GetPhotoCachePath(6), std::nullopt); // 60 minutes old
    EXPECT_TRUE(UserPhotoCache::GetPhotoCachePath(7)) << "stored in another time zone";
    EXPECT_EQ(UserPhotoCache::GetPhotoCachePath(8), std::nullopt) << "stored with a wrong clock";
    // Asking for paths also tidies the folder: the older photo of player 5 and those of players 6
    // and 8 are gone. Files whose names don't have the form of a stored photo are left alone.
    EXPECT_THAT(CacheFiles(),
        ElementsAre("0123456789abcdefghijkl.png", "2024-03-01_13-40_5.png", "2024-03-02_09-00_7.png", "notes.txt"));

    // One that can't be stored costs nothing.
    EXPECT_ANY_THROW(UserPhotoCache::SavePhoto(5, setup.Folders.Data + "/missing.png"));
    // The older photo may go only once the new one is stored, or a failed save would leave the
    // player without any.
    EXPECT_TRUE(Files::Exists(folder + "2024-03-01_13-40_5.png"));
    UserPhotoCache::SavePhoto(5, AsBytes("new"));
    EXPECT_EQ(UserPhotoCache::GetPhotoCachePath(5), folder + "2024-03-01_14-05_5.png");
    EXPECT_FALSE(Files::Exists(folder + "2024-03-01_13-40_5.png"));
}

// Has a loader in a scene and a logged-in player 1. The standard picture is 1 pixel wide and each
// test photo has its own width, so the list of widths tells which picture was reported, and when.
class PhotoLoaderTest : public ProfileTest {
protected:
    PhotoLoaderTest()
    {
        loader->defaultPhotoTex = standard;
        // Being told of no photo at all would show up as 0.
        loader->OnChanged.Add([this](const Asset<Texture>& photo) { shown.push_back(photo ? photo->Width() : 0); });
        Login(1);
    }

    const Asset<Texture> standard = Texture::Create(1, 1);
    // The loader and the spinner are looked up in this object, so it has to be declared before
    // them.
    SceneObject& frame =
        Make(R"(<object name="photo"><Picture width="10" height="10"/><UserPhotoLoader loading="spinner"/>
        <object name="spinner"/></object>)");
    UserPhotoLoader* const loader = frame.GetComponent<UserPhotoLoader>();
    SceneObject* const spinner = frame.Find("spinner");
    std::vector<int> shown; // widths
};

TEST_F(PhotoLoaderTest, ShowsOthersFromTheServer)
{
    server.Answer("/photo/9.png", { .Body = Png(9, 9) });
    loader->Load(9, AvatarType::Custom, "9.png", true);
    EXPECT_TRUE(spinner->IsActive());
    Step(0.5f);
    EXPECT_FALSE(spinner->IsActive());
    EXPECT_EQ(frame.GetComponent<Picture>()->GetTexture()->Width(), 9);

    loader->Load(9, AvatarType::Custom, "9.png", true); // it is there
    loader->Load(0, AvatarType::Custom, "9.png", false); // nobody
    loader->Load(8, AvatarType::Facebook, "8.png", true);
    loader->Load(7, AvatarType::Custom, "missing.png", true);
    Step(0.5f);
    loader->Load(7, AvatarType::Custom, "missing.png", true); // not asked for again
    Step(0.5f);
    // The 9 is the downloaded photo and each 1 the standard picture. Repeating a load that is
    // already shown, or one that has failed, reports nothing new.
    EXPECT_THAT(shown, ElementsAre(9, 1, 1));
    // Six calls of Load have led to two requests.
    EXPECT_EQ(server.Questions().size(), 2u);

    loader->Unload();
    EXPECT_FALSE(loader->IsCached(7, AvatarType::Custom, "missing.png"));
    EXPECT_EQ(loader->photoTex(), standard);
}

TEST_F(PhotoLoaderTest, AHiddenRowGoesOnLoadingWhenItIsShownAgain)
{
    server.Answer("/photo/9.png", { .Body = Png(9, 9), .Delay = std::chrono::milliseconds(50) });
    loader->Load(9, AvatarType::Custom, "9.png", true);
    // Starts the download and hides the object before the answer, which takes 50 milliseconds. Its
    // time passes while the object is inactive, yet the photo has to appear after it is shown
    // again, and be reported once.
    app.StepFrame();
    frame.SetActive(false);
    Step(0.5f);
    frame.SetActive(true);
    Step(0.5f);
    EXPECT_THAT(shown, ElementsAre(9));
}

TEST_F(PhotoLoaderTest, FollowsTheOwnPhoto)
{
    server.Answer("/photo/me.png", { .Body = Png(20, 20), .Delay = std::chrono::milliseconds(50) });
    // Number 1 is the local player, so the loader also follows later changes: the login below
    // brings the new photo without another call of Load.
    loader->Load(1, AvatarType::Default, "", true);
    Login(1, AvatarType::Custom, "me.png");
    Step(0.5f);
    EXPECT_THAT(shown, ElementsAre(1, 20));
    // The lamp's frame cuts the photo out; its own texture stays.
    Picture& picture = *frame.GetComponent<Picture>();
    picture.SetTexture(standard);
    picture.SetEffect(Effect::MaskedPhoto);
    loader->Load(1, AvatarType::Custom, "me.png", false);
    // Under other effects Load does replace the texture, as ShowsOthersFromTheServer checks.
    EXPECT_EQ(picture.GetTexture(), standard);
}

TEST_F(ProfileTest, AButtonIsLockedUntilItsLevel)
{
    Login(1, AvatarType::Default, "", 9);
    // The object starts without children, so the one counted below is the lock, and an empty list
    // means that it has been removed.
    SceneObject& object = Make(R"(<object><Sprite/><Button/><ButtonLockerByLevel level="10"/></object>)");
    const Button& button = *object.GetComponent<Button>();
    std::vector<bool> changes;
    object.GetComponent<ButtonLockerByLevel>()->onChanged = [&](bool isUnlocked) { changes.push_back(isUnlocked); };
    EXPECT_FALSE(button.IsEnabled());
    EXPECT_EQ(object.FindPart<Label>("__locker__/Label")->Text(), "Lv.10");
    // A change that leaves the level alone must not add a second lock.
    me->UpdateBankroll(1);
    EXPECT_EQ(object.Children().size(), 1u);
    me->UpdateLevelExp(0, 9, 1, 10);
    app.StepFrame();
    EXPECT_TRUE(button.IsEnabled());
    EXPECT_THAT(object.Children(), IsEmpty());
    // The handler was attached when the button was already locked, so unlocking is the one change
    // it hears of.
    EXPECT_THAT(changes, ElementsAre(true));
}
} // namespace
