/*
 * Tests how the application starts, logs, handles the back key, follows the network and checks its
 * font. The fixture registers a first scene, and a test that needs a running application then
 * calls Run and steps time forward. The device is played by host, setup and finger from GameTest.
 * What was logged is read back from the enciphered file.
 */
#include <SDL_keycode.h>
#include <set>

#include "base/log/L.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "base/text/CsvReader.h"
#include "base/text/DESCrypt.h"
#include "engine/basics/Text.h"
#include "engine/core/TextAsset.h"
#include "engine/files/Files.h"
#include "tests/GameTest.h"

namespace {
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;

// Adds nothing to IScene. It exists so that the start has a scene to change to.
struct FirstScene : IScene { };

class ApplicationTest : public GameTest {
protected:
    ApplicationManager& manager = *ApplicationManager::Instance();

    ApplicationTest()
    {
        // Must come before Run, which requests the Init scene.
        SceneFactory::Register<FirstScene>(SceneType::Init);
        Step(0.1f);
    }

    // The log file's lines, deciphered, without number, time and thread.
    std::vector<std::string> FileLines() const
    {
        // The file was written with the application's global key, so the same key has to read it.
        Kuv::Common::DESCrypt cipher;
        cipher.SetKey(AsBytes(ApplicationManager::globalKey()));
        const auto files = Files::ListFiles(setup.Folders.Data + "/Log");
        std::vector<std::string> lines;
        // Reads the first file in the folder; at() throws if no log was written.
        const Bytes all = Files::ReadAll(files.at(0));
        for (const auto line : SplitDroppingEmpty(AsText(all), "\n")) {
            const std::string plain = cipher.Decrypt(line);
            // Cuts between thread and level: "7 (14:07:09)[1][Info] saved" becomes "[Info] saved".
            // Without "][" the search gives npos, adding 1 wraps it to 0, and the line stays
            // whole.
            lines.push_back(plain.substr(plain.find("][") + 1));
        }
        return lines;
    }
};

TEST_F(ApplicationTest, StartsWithItsLogHostAndFirstScene)
{
    // Language and network are set before Run, so that the start already finds them.
    setup.Locale = "ko_KR";
    host.SetNetwork("mobile");
    // Listeners of onRun are called before the first scene change, so they still see None.
    manager.onRun.Add([&] { EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::None); });
    manager.Run();
    Step(0.2f);
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::Init);
    EXPECT_EQ(manager.systemLanguage(), "ko");
    EXPECT_EQ(manager.currConnectionType, ConnectionType::Mobile);
    EXPECT_EQ(manager.initBundleVersion, "1.0");
    // Without a mapping the language alone is given, "ko". The mapping decides the whole result,
    // here with the country added.
    manager.languageMapping = [](const SystemLanguageInfo& info) { return info.language + "_" + info.country; };
    EXPECT_EQ(manager.systemLanguage(), "ko_KR");

    // The transport logs on its own threads.
    Kuv::Common::L::O().G(Kuv::Common::LogLevel::WARNING, "from a socket");
    // Levels are treated differently: DEBUG is dropped, ACTION is written as [Unknown], and FATAL
    // also surfaces as an exception, which is taken out below.
    Kuv::Common::L::O().G(Kuv::Common::LogLevel::DEBUG, "too much");
    Kuv::Common::L::O().G(Kuv::Common::LogLevel::ACTION, "an action");
    Kuv::Common::L::O().G(Kuv::Common::LogLevel::FATAL, "all is lost");
    EXPECT_THAT(TakeExceptions(), ElementsAre(HasSubstr("all is lost")));
    app.SetFocus(false);
    Pause(1);
    // The listener writes while the application is quitting. Its line must still reach the file,
    // ahead of the closing OnAppQuit line.
    manager.onQuit.Add([] { LogWriter::WriteInfoAll("saved"); });
    app.Quit();
    Step(0.1f);

    const std::vector<std::string> lines = FileLines();
    // Other lines and any order are allowed here. The order of the last two is checked separately
    // below.
    EXPECT_THAT(lines,
        IsSupersetOf<std::string>({ "[Info] android plugin interface init completed.",
            "[Info] [Scene] Scene change requested. currScene: None, desireScene: Init", "[Warning] from a socket",
            "[Unknown] an action", "[Info] [System] OnAppFocus: False", "[Info] [System] OnAppPause: True",
            "[Info] [System] OnAppPause: False" }));
    EXPECT_THAT(lines, Not(Contains(HasSubstr("too much"))));
    EXPECT_THAT(std::vector(lines.end() - 2, lines.end()), ElementsAre("[Info] saved", "[Info] [System] OnAppQuit"));
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("OnAppFocus")))); // the file only
}

TEST_F(ApplicationTest, StartsWithoutALogFile)
{
    // A plain file of that name prevents the log folder from being created. The start must go on
    // without a log.
    Files::WriteText(setup.Folders.Data + "/Log", "a file where the folder should be");
    manager.Run();
    Step(0.2f);
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::Init);
}

TEST_F(ApplicationTest, BackKeyAsksTheRulesThenQuits)
{
    std::string asked;
    bool isMeant = true;
    // The comma operator first notes that the rule was asked, then returns its verdict.
    manager.AddBackKeyRule([&] { return asked += "a", false; });
    manager.AddBackKeyRule([&] { return asked += "b", isMeant; });
    manager.AddBackKeyRule([&] { return asked += "c", false; });
    finger.PressKey(SDLK_AC_BACK);
    // Rules are asked in the order they were added until one returns true. The second one claims
    // the key, so "c" is not asked and the application stays.
    EXPECT_EQ(asked, "ab");
    EXPECT_FALSE(app.HasQuit());
    isMeant = false;
    finger.PressKey(SDLK_ESCAPE);
    Step(0.1f);
    // The string still holds "ab" from the first press. Now no rule claims the key, so all three
    // are asked, adding "abc", and the application quits.
    EXPECT_EQ(asked, "ababc");
    EXPECT_TRUE(app.HasQuit());
}

TEST_F(ApplicationTest, TellsOfNetworkChangesOnce)
{
    manager.Run();
    Step(0.2f);
    std::vector<ConnectionType> changes;
    manager.onChangeConnectionType.Add([&](ConnectionType type) { changes.push_back(type); });
    // The first "wifi" and the second "mobile" bring no call, as nothing changes. "none" is told
    // as NotConnect, and the unknown word "pigeon" as None.
    for (const char* type : { "wifi", "mobile", "mobile", "none", "pigeon" }) {
        host.RaiseEvent("device_change_conn_state", { { "type", type } });
        Step(0.1f);
    }
    EXPECT_THAT(changes, ElementsAre(ConnectionType::Mobile, ConnectionType::NotConnect, ConnectionType::None));
}

TEST_F(ApplicationTest, FontIsCheckedOnceAgainstEveryLetterOfTheTexts)
{
    EXPECT_FALSE(manager.IsSupportedSystemFont()); // it has no Korean
    EXPECT_FALSE(manager.IsSupportedSystemFont());
    // Two questions leave one line in the log, so the second answer comes from the remembered
    // result.
    EXPECT_THAT(log.Take(), ElementsAre("[Info] [System] IsSupportedSystemFont = False"));

    const auto check = AssetCast<TextAsset>(app.Assets.Load("Font", "checkstring"));
    const std::u32string known = ToCodePoints(check->Bytes);
    const std::set<char32_t> letters(known.begin(), known.end());
    // Gathers the missing letters instead of stopping at the first, so that one failure names them
    // all. A letter is repeated as often as it occurs.
    std::string missing;
    for (const std::string& file : Files::ListFiles("content/texts")) {
        CsvReader reader(file);
        for (CsvRow row; reader.ReadRow(row);) {
            for (const std::string& text : row) {
                for (const char32_t letter : ToCodePoints(text)) {
                    // Skips the space and the control characters below it, such as line breaks,
                    // which need no glyph.
                    if (letter > ' ' && !letters.contains(letter))
                        AppendUtf8(missing, letter);
                }
            }
        }
    }
    EXPECT_EQ(missing, "") << "add them to content/builtin/Font/checkstring.txt";
}
} // namespace
