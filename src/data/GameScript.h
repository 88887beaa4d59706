/*
 * Gives the client static access to the game data tables and to the database they are read from.
 * Create must run before a table is used, because the pointers are null until then. Release closes
 * the database and leaves the tables in place, while the private Reset removes both. Some tables
 * are grouped in small structs, each reached through a constant object.
 */
#pragma once
#include <memory>

// Declarations are enough for the pointers here. Code that calls a table's methods must include
// that table's header itself.
class AchievementSystemScript;
class ClientStringScript;
class DailyBonusScript;
class GameBuyinScript;
class GameChairScript;
class GameExpScript;
class GamePlayerScript;
class GamePocketRankTableScript;
class GameTableScript;
class GlobalDataTableScript;
class ItemAnimScript;
class ItemGroupScript;
class ItemSaleBadgeScript;
class ItemScript;
class ItemStringScript;
class LanguageMappingScript;
class MiniJacksBettingInfo;
class MiniJacksRewardRateTable;
class ProductScript;
class ScriptStringScript;
class SlotMachineBetMoneyScript;
class SlotMachineReelScript;
class SupportLanguageScript;
class ValentinesGiftBoxScript;
namespace kuvbase {
class GameDB;
}

// The game data: settings, texts and tables that come with the content. Each table is read once, at start.
//
//   GameScript::globalData->GetFloat("SERVER_CONN_RECONN_DELAY")
class GameScript {
public:
    // Opens the database of the content. When there is none, the tables are empty.
    static void Create();
    // Harmless when nothing is open. Tables that were read before can still be used.
    static void Release();
    // Also false after a Create that found no usable database, although the table pointers are set
    // then.
    static bool IsOpen();

    // The same object before and after Create; a query throws while it is closed.
    static kuvbase::GameDB& gameDB() { return _gameDBNew; }

    // None before Create.
    static std::unique_ptr<ClientStringScript> clientStringData;
    static std::unique_ptr<GlobalDataTableScript> globalData;
    static std::unique_ptr<SupportLanguageScript> supportLanguage;
    static std::unique_ptr<LanguageMappingScript> languageMapping;
    static std::unique_ptr<GameTableScript> gameTableData;
    static std::unique_ptr<GamePlayerScript> gamePlayerData;
    static std::unique_ptr<GameChairScript> gameChairData;
    static std::unique_ptr<GameBuyinScript> gameBuyinData;
    static std::unique_ptr<GameExpScript> gameExpData;
    static std::unique_ptr<ScriptStringScript> scriptStringData;
    static std::unique_ptr<SlotMachineReelScript> slotMachineReelData;
    static std::unique_ptr<SlotMachineBetMoneyScript> slotMachineBetMomeyData;
    static std::unique_ptr<ItemScript> itemData;
    static std::unique_ptr<ProductScript> productData;
    static std::unique_ptr<ItemSaleBadgeScript> itemSaleBadgeData;
    static std::unique_ptr<ItemStringScript> itemStringData;
    static std::unique_ptr<ItemGroupScript> itemGroupData;
    static std::unique_ptr<ItemAnimScript> itemAnim;

    struct GameScriptEvent {
        static std::unique_ptr<DailyBonusScript> dailyBonus;
        static std::unique_ptr<ValentinesGiftBoxScript> giftBox;
    };
    // The struct has static members only, so this object holds no data. It allows
    // GameScript::events.dailyBonus, with a dot, and the two groups below work the same way.
    static constexpr GameScriptEvent events {};
    struct GameScriptContents {
        static std::unique_ptr<GamePocketRankTableScript> gamePocketRankTable;
        static std::unique_ptr<AchievementSystemScript> achievementSystemData;
    };
    static constexpr GameScriptContents contents {};
    struct GameScriptMiniGame {
        static std::unique_ptr<MiniJacksBettingInfo> jacksBettingInfo;
        static std::unique_ptr<MiniJacksRewardRateTable> jacksRewardRateTable;
    };
    static constexpr GameScriptMiniGame minigame {};

private:
    // Throws when the content or the file is of no use; Create handles that.
    static void OpenDatabase();
    static void Reset();
    // Defined in the .cpp file, so it can be called only there.
    template <class F> static void ForEachTable(const F& call);

    static kuvbase::GameDB _gameDBNew;
};
