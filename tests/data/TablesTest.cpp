/*
 * Checks the game's content as a whole: that the tables can be read, and that the texts, items and
 * pictures they refer to exist. SetUp loads the game data, and most tests then walk through a
 * table's indexes or entries and follow each reference to a text or a picture file. Lookups that
 * fail tend to write to the log, so several tests end by comparing the log with the lines they
 * expect. Paths are relative, so the tests have to run in the folder that holds content and src.
 * The last test builds a table of its own to show what a broken row does.
 */
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "data/GameDB.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/AchievementSystemScript.h"
#include "data/tables/DailyBonusScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/tables/GameChairScript.h"
#include "data/tables/GameExpScript.h"
#include "data/tables/GamePlayerScript.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "data/tables/GameTableScript.h"
#include "data/tables/ItemAnimScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemSaleBadgeScript.h"
#include "data/tables/ItemScript.h"
#include "data/tables/MiniJacksBettingInfo.h"
#include "data/tables/MiniJacksRewardRateTable.h"
#include "data/tables/ProductScript.h"
#include "data/tables/SlotMachineBetMoneyScript.h"
#include "data/tables/SlotMachineReelScript.h"
#include "data/tables/ValentinesGiftBoxScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/ScriptStringScript.h"
#include "data/texts/SupportLanguageScript.h"
#include "tests/GameTest.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
// What the content holds: every table opens, and everything that it names is there.
class ContentTest : public GameTest {
protected:
    // A table that can't be read leaves a line in the log, so an empty log is the condition for
    // going on. A fatal failure here keeps the test's body from running.
    void SetUp() override
    {
        GameScript::Create();
        LanguageManager::Instance()->Init("en");
        ASSERT_THAT(log.Take(), IsEmpty());
    }

    // The first column of a table.
    static std::vector<uint32_t> Indexes(const std::string& table)
    {
        std::vector<uint32_t> indexes;
        std::ifstream file("content/" + table + ".csv");
        std::string line;
        std::getline(file, line);
        // The header line has been skipped. std::stoul stops at the first character that is no
        // digit, so "12,abc" gives 12, while a line without a leading number throws.
        while (std::getline(file, line))
            indexes.push_back(uint32_t(std::stoul(line)));
        // A table without rows would let the loops over it pass without checking anything.
        EXPECT_THAT(indexes, Not(IsEmpty())) << table;
        return indexes;
    }
    static void ExpectPicture(const std::string& folder, const AtlasSprite& sprite)
    {
        // A sprite is expected as a single file: the folder, then the atlas, then the sprite's
        // name with .svg.
        const std::string file = "content/base/texture/" + folder + "/" + sprite.AtlasName + "/" + sprite.SpriteName;
        EXPECT_TRUE(sprite && fs::exists(file + ".svg")) << file;
    }
    static std::string Text(int32_t index) { return GameScript::clientStringData->GetString(index); }
};

TEST_F(ContentTest, EveryTextIsThereInEveryLanguage)
{
    const std::vector<std::string> languages = GameScript::supportLanguage->GetCodes();
    EXPECT_THAT(languages, Not(IsEmpty()));
    for (const char* const table : { "game_stringtable", "holdem_title_str_list", "holdem_desc_str_list",
             "holdem_item_name_str_list", "holdem_item_desc_str_list" }) {
        for (const std::string& language : languages) {
            // A column's name can't be bound as a parameter, so the language code goes into the
            // query itself. English is read along as the text to compare with.
            RowReader rows = GameScript::gameDB().Query(
                std::string("select idx, \"") + language + "\", en from " + table + " order by idx");
            int32_t last = -1;
            while (rows.Read()) {
                const int32_t index = rows.Get<int32_t>(0);
                // The rows come sorted, so an index that appears twice fails here, as does a
                // negative one.
                EXPECT_GT(index, last) << table;
                last = index;
                const std::string text = rows.Get<std::string>(1), english = rows.Get<std::string>(2);
                EXPECT_THAT(text, Not(IsEmpty())) << table << " " << index << " " << language;
                // A translation has to use a placeholder exactly when the English text does. If
                // English has {0} and the translation doesn't, the two sides are false and true,
                // and the check fails.
                for (const char* const place : { "{0}", "{1}" })
                    EXPECT_EQ(text.find(place) == text.npos, english.find(place) == english.npos) << table << index;
            }
        }
    }
}

// What the pattern's groups catch in the files of a folder, each with the file's path.
std::vector<std::pair<std::string, std::string>> FindNamed(const char* folder, const char* pattern)
{
    const std::regex expression(pattern);
    std::vector<std::pair<std::string, std::string>> found;
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
        const std::string ending = file.path().extension();
        if (ending != ".cpp" && ending != ".h" && ending != ".xml")
            continue;
        std::ifstream stream(file.path());
        // The whole file is kept in one string, since the matches below refer to its characters.
        const std::string text { std::istreambuf_iterator<char>(stream), {} };
        // A pattern may have two alternatives with a group each; the first group is taken if it
        // took part in the match, otherwise the second.
        for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match)
            found.emplace_back((*match)[1].matched ? (*match)[1] : (*match)[2], file.path());
    }
    return found;
}

TEST_F(ContentTest, EveryTextNumberThatIsNamedExists)
{
    const auto inCode = FindNamed("src/data/texts", R"(\b\w+ = (\d+),)"); // TextId.h
    // The first alternative catches an attribute such as Idx="12", the second a target that ends
    // in .Idx and is followed by to="12".
    const auto inFiles = FindNamed("content", R"re(\bIdx="(\d+)"|\.Idx" to="(\d+)")re");
    // If a pattern no longer matched anything, the loop below would pass without a single check.
    // These lower bounds prevent that.
    EXPECT_GT(inCode.size(), 100u);
    EXPECT_GT(inFiles.size(), 20u);
    for (const auto* const all : { &inCode, &inFiles }) {
        for (const auto& [number, file] : *all)
            EXPECT_THAT(Text(std::stoi(number)), Not(IsEmpty())) << file << ": " << number;
    }
}

TEST_F(ContentTest, ItemsHaveNamesPicturesAndGroups)
{
    const ItemScript& items = *GameScript::itemData;
    const ItemGroupScript& groups = *GameScript::itemGroupData;
    const ItemStringScript& texts = *GameScript::itemStringData;
    for (const uint32_t item : Indexes("tables/holdem_item_list")) {
        EXPECT_TRUE(items.Exists(item)) << item;
        EXPECT_THAT(texts.GetName(items.GetNameIdx(item)), Not(IsEmpty())) << item;
        EXPECT_THAT(texts.GetDesc(items.GetDescIdx(item)), Not(IsEmpty())) << item;
        // Items hold the names of their groups, which are turned into numbers first; "table", for
        // example, becomes 1.
        EXPECT_TRUE(
            groups.Exists(groups.ToGroupIdx(items.GetGroup(item)), groups.ToSubGroupIdx(items.GetSubGroup(item))))
            << item;
        ExpectPicture("game/item", items.GetIcon(item));
    }
    for (const uint32_t subGroup : Indexes("tables/holdem_item_sub_group_list")) {
        EXPECT_THAT(Text(groups.GetSubGroupNameIdx(int32_t(subGroup))), Not(IsEmpty()));
        ExpectPicture("game/item", *groups.TryGetSubGroupIcon(int32_t(subGroup)));
        ExpectPicture("game/item", *groups.TryGetSubGroupIconBack(int32_t(subGroup)));
    }
    for (const uint32_t item : Indexes("tables/holdem_item_anim")) {
        EXPECT_TRUE(items.Exists(item));
        const auto animation = GameScript::itemAnim->GetData(item);
        // Frames are numbered with two digits after the prefix; this looks for the first.
        ExpectPicture("game/item", { animation->atlasName, animation->spritePrefix + "00" });
    }
    for (int32_t place = 0; place < GameScript::events.giftBox->GetRewardItemTotCount(); ++place)
        EXPECT_TRUE(items.Exists(GameScript::events.giftBox->GetRewardInfo(place)));
    EXPECT_EQ(items.GetNameIdx(9999), 0);
    EXPECT_EQ(groups.GetViewOrder(1, 9), -32768);
    EXPECT_EQ(groups.ToGroupIdx("table"), 1);
}

TEST_F(ContentTest, ProductsCanBeShownAndBought)
{
    const ProductScript& products = *GameScript::productData;
    // Reading ends at a broken row, so fewer products than rows in the file would show that some
    // were lost.
    EXPECT_EQ(products.GetProductDatas().size(), Indexes("tables/holdem_product_list").size());
    for (const auto& [index, product] : products.GetProductDatas()) {
        EXPECT_TRUE(GameScript::itemData->Exists(product.itemIdx)) << index;
        EXPECT_THAT(GameScript::itemStringData->GetName(product.nameIdx), Not(IsEmpty())) << index;
        // Both sides are true or both are false: products that give item 1 need a store index, and
        // the others must not have one.
        EXPECT_EQ(product.itemIdx == 1, !product.storeProductIdx.empty()) << index;
        // The limit is 2 to the power of 24. The next whole number, 16,777,217, would turn into
        // 16,777,216 as a float.
        EXPECT_LE(product.price, 16'777'216) << "a float holds no larger price exactly";
        // An icon and a badge are optional, but one that is named has to exist.
        if (product.icon)
            ExpectPicture("game/item", product.icon);
        if (!product.badge1.empty())
            ExpectPicture("game/item", GameScript::itemSaleBadgeData->GetIcon(product.badge1));
    }
    EXPECT_EQ(GameScript::itemSaleBadgeData->GetIdxToString(2), "Off");
    EXPECT_EQ(products.GetSaleTerm(1), "AccountLimit");
}

TEST_F(ContentTest, AchievementsFormATree)
{
    const AchievementSystemScript& achievements = *GameScript::contents.achievementSystemData;
    EXPECT_THAT(achievements.GetRootNodes(), ElementsAre(1, 2, 3, 4));
    for (const uint32_t index : Indexes("tables/holdem_achievement_list")) {
        const AchievementSystemScript::Data* const data = achievements.GetData(uint16_t(index));
        EXPECT_THAT(GameScript::scriptStringData->GetTitle(data->titleIdx), Not(IsEmpty())) << index;
        EXPECT_THAT(GameScript::scriptStringData->GetDesc(data->descIdx), Not(IsEmpty())) << index;
        // An index of 0 stands for no reward.
        EXPECT_TRUE(data->rewardItemIdx == 0 || GameScript::itemData->Exists(data->rewardItemIdx)) << index;
        ExpectPicture("ui/popup/profile", data->icon);
    }
    // Positions count from 0, so this is the third child of node 1. A node without children gives
    // a null pointer instead of an empty list.
    EXPECT_EQ(achievements.GetChildNodes(1)->at(2).idx, 13);
    EXPECT_EQ(achievements.GetChildNodes(13), nullptr);
}

TEST_F(ContentTest, EverySeatHasItsPlaces)
{
    const GameTableScript& tables = *GameScript::gameTableData;
    const GamePlayerScript& players = *GameScript::gamePlayerData;
    for (const int maxPlayer : { 5, 9 }) {
        for (int index = 0; index < maxPlayer; ++index) {
            EXPECT_TRUE(tables.TryGetPlayerPos("normal", maxPlayer, index));
            EXPECT_TRUE(tables.TryGetButtonData("normal", maxPlayer, index));
            const auto chair = tables.TryGetChairData("normal", maxPlayer, index);
            const auto sprite = GameScript::gameChairData->TryGetSpriteData(chair->chairCategory, chair->chairID);
            // Integer division gives the middle seat: 2 of 5 and 4 of 9. It still has chair data,
            // but no sprite belongs to it.
            EXPECT_EQ(sprite.has_value(), index != maxPlayer / 2); // the local player's own place has no chair
            if (sprite)
                ExpectPicture("game/table", *sprite);
            EXPECT_EQ(players.GetHandScale("normal", maxPlayer, index, 1, true).X, 1.28f);
            EXPECT_EQ(players.GetHandScale("normal", maxPlayer, index, 1, false).X, 0.56f);
        }
    }
    // The bet of the seat at the top right: 770,190 on the canvas, from the photo at 840,84.
    EXPECT_EQ(players.GetBettingPos("normal", 9, 0, false), Vector3(-62.12f, -94.07f, 0));
    // The lookups so far must have left no errors; this also empties the log for the two wrong
    // ones that follow.
    EXPECT_EQ(log.Take().size(), 0);

    // Seats run from 0 to 8, so 9 is one too many, and the result is the zero position. The call
    // after it fails because the table's name is compared with its case.
    EXPECT_EQ(players.GetEmptyPos("normal", 9, 9), Vector3());
    EXPECT_EQ(tables.TryGetPlayerPos("Normal", 9, 0), std::nullopt);
    EXPECT_THAT(log.Take(),
        ElementsAre("[Error] [GameScript] invalid tableID:normal, maxPlayer: 9, seatIndex: 9 in GetEmptyPos",
            "[Error] [GameScript] invalid tableID:Normal, maxPlayer: 9, seatIndex: 0 in TryGetPlayerData"));
}

TEST_F(ContentTest, ATableOfAnotherSizeTakesTheNextLargerOnesPlaces)
{
    const GameTableScript& tables = *GameScript::gameTableData;
    for (int maxPlayer = 2; maxPlayer <= 9; ++maxPlayer) {
        std::set<std::pair<float, float>> places;
        for (int index = 0; index < maxPlayer; ++index) {
            const Vector3 place = tables.TryGetPlayerPos("normal", maxPlayer, index).value_or(Vector3());
            // The set merges equal places, so its size matches the number of players only if no
            // two seats share one.
            places.emplace(place.X, place.Y);
            EXPECT_NE(GameScript::gamePlayerData->GetBettingPos("normal", maxPlayer, index, true), Vector3());
        }
        EXPECT_EQ(places.size(), size_t(maxPlayer));
        // Up to 5 players use the places for 5, and 6 or more those for 9. With 4 players, seat 4
        // / 2 = 2 takes place 2 of 5; with 7 players, seat 7 / 2 = 3 takes place 4 of 9.
        EXPECT_EQ(tables.TryGetPlayerPos("normal", maxPlayer, maxPlayer / 2),
            tables.TryGetPlayerPos("normal", maxPlayer < 6 ? 5 : 9, maxPlayer < 6 ? 2 : 4))
            << "the player himself sits in front";
    }
    EXPECT_THAT(log.Take(), IsEmpty());
}

TEST_F(ContentTest, PocketHandsAreRankedForEachNumberOfOpponents)
{
    GamePocketRankTableScript& ranks = *GameScript::contents.gamePocketRankTable;
    for (const int opponents : { 1, 4, 8 }) {
        // Has to be fatal, because the next line dereferences the result.
        ASSERT_TRUE(ranks.TryGetRankTable(opponents));
        const std::vector<std::string>& ranking = *ranks.TryGetRankTable(opponents);
        // There are 13 pairs, 78 suited and 78 unsuited combinations, 169 in all. Going through a
        // set makes sure that none is listed twice in place of another.
        EXPECT_EQ(std::set<std::string>(ranking.begin(), ranking.end()).size(), 169);
        EXPECT_EQ(ranking[0], "AA");
        EXPECT_EQ(ranking[1], "KK");
        // Positions run from 0 to 168, and the ratio is the position divided by 168: 84 / 168 =
        // 0.5, and the last hand gives 1.
        EXPECT_EQ(ranks.GetRankRatio(opponents, ranking[84]), 0.5f);
        EXPECT_EQ(ranks.GetRankRatio(opponents, ranking[168]), 1);
    }
    // No ranking exists for 2 opponents. The attempt yields a null pointer and one line in the
    // log.
    EXPECT_EQ(ranks.TryGetRankTable(2), nullptr);
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("[GameScript] error using GamePocketRankTableScript Query: ")));
}

TEST_F(ContentTest, StakesLevelsAndBets)
{
    const GameBuyinScript& buyins = *GameScript::gameBuyinData;
    for (const int32_t index : buyins.GetRingBuyinIndexes()) {
        EXPECT_GT(buyins.GetRingSmallBlind(index), Money::Zero);
        EXPECT_LT(buyins.GetRingMinBuyin(index), buyins.GetRingMaxBuyin(index));
    }
    EXPECT_EQ(buyins.GetTournamentBuyinIndexes().size(), 3);
    // An unknown index gives zero, and without an error in the log, as the last line of this test
    // confirms.
    EXPECT_EQ(buyins.GetRingMinBuyin(99), Money::Zero);

    const GameExpScript& levels = *GameScript::gameExpData;
    for (int32_t level = 1; level <= 50; ++level)
        EXPECT_THAT(Text(levels.GetTitleStringIdx(level)), Not(IsEmpty()));
    EXPECT_EQ(levels.TryGetRequireExpNextLevel(7), 600);
    // Level 50 is the last, so no further experience can be required.
    EXPECT_EQ(levels.TryGetRequireExpNextLevel(50), std::nullopt);
    EXPECT_EQ(levels.GetTitleStringIdx(0), -1);

    EXPECT_EQ(GameScript::events.dailyBonus->GetReward(GameScript::events.dailyBonus->GetEndDayIdx()), 10000);
    EXPECT_THAT(GameScript::minigame.jacksBettingInfo->GetBettingList(), ElementsAre(100, 500, 1000, 5000));
    EXPECT_EQ(GameScript::minigame.jacksRewardRateTable->GetRewardRate("FullHouse"), 30);

    EXPECT_THAT(GameScript::slotMachineBetMomeyData->GetMinBetKeyList(), ElementsAre(0, 1, 2));
    EXPECT_THAT(*GameScript::slotMachineBetMomeyData->GetMinBetList(1), ElementsAre(1000, 2000, 5000));
    const SlotMachineReelScript& reel = *GameScript::slotMachineReelData;
    EXPECT_EQ(reel.GetSymbolCount() % 2, 0);
    // Stops count from 1, up to and including the number of symbols. The sprite is named after the
    // symbol's number.
    for (int32_t stop = 1; stop <= reel.GetSymbolCount(); ++stop)
        ExpectPicture("game/slot", { "atlas_slot", std::to_string(reel.GetSymbol(stop)) });
    EXPECT_THAT(log.Take(), IsEmpty());
}

// One row of a table is broken: those before it stay, and the log says why.
TEST_F(ContentTest, ABrokenRowEndsTheReading)
{
    kuvbase::GameDB database;
    database.Create(":memory:");
    database.NonQuery("create table holdem_ring_buyin (idx int, sblind_money int, min_buyin_money int,"
                      " max_buyin_money int)");
    // The second 3 is the broken row, because its index is taken already. Reading ends there, so
    // the 2 behind it is left out, and the rows before it keep the order of the table instead of
    // being sorted.
    for (const int index : { 3, 1, 3, 2 })
        database.NonQuery("insert into holdem_ring_buyin values (?, 5, 100, 1000)", index);
    EXPECT_THAT(GameBuyinScript(&database).GetRingBuyinIndexes(), ElementsAre(3, 1));
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("[GameScript] error using GameBuyinScript Query: ")));
}
} // namespace
