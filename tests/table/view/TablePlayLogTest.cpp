/*
 * Checks the lines that the play log writes about actions, streets and results. The log is tied to
 * a real table, from which it learns who sits where, and to a chat component that only collects
 * lines. Each test calls the log directly and compares all the collected text, so an extra line
 * fails as surely as a missing one.
 */
#include "table/view/TablePlayLog.h"

#include "data/GameScript.h"
#include "data/texts/LanguageManager.h"
#include "table/model/HoldemTable.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class ChatLines : public ITableChat {
public:
    void Init(ITableUI*) override { }
    void OnOpenWindow() override { }
    void OnCloseWindow() override { }
    bool IsWindowOpen() const override { return false; }
    void AddChatMessage(const ChatMessageData& line, float) override
    {
        lines.push_back(line.SenderName + ": " + line.ChatMessage);
    }
    void AddPlayLogText(const std::string& text, PlayLogType type) override
    {
        // The type goes in front as a number, so that the expected strings check it together with
        // the text.
        lines.push_back(std::to_string(int(type)) + " " + text);
    }
    std::vector<std::string> lines;
};

struct TablePlayLogTest : GameTest {
    TablePlayLogTest()
    {
        GameScript::Create();
        LanguageManager::Instance()->Init("en");
        app.ComponentTypes.Add<ChatLines>();
        chat = &SceneObject::Create().AddComponent<ChatLines>();
        playLog.Init(table, Ref<ITableChat>(chat));
    }
    PlayerPtr Seat(int32_t seat, const char* name, PlayerPlayState state = PlayerPlayState::Play)
    {
        PlayerInfoData info;
        // Seat 1 gets uid 11, and so on; pocket cards are handed out by these uids.
        info.playerUid = uint64_t(seat) + 10;
        info.seatNumber = seat;
        info.accountName = name;
        info.playerState = PlayerState::Play;
        info.playState = state;
        table->JoinPlayer(info, { 1000, 0 }, false);
        return table->GetPlayerData(info.playerUid);
    }
    // Leaves the list empty, so a second call sees only lines written since.
    std::vector<std::string> Take() { return std::exchange(chat->lines, {}); }

    const std::shared_ptr<HoldemTable> table = std::make_shared<HoldemTable>(TableInfo { 7,
        std::make_shared<TableCondition>(Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Nine, 0) });
    ChatLines* chat;
    TablePlayLog playLog;
};
} // namespace

TEST_F(TablePlayLogTest, NamesEachActionWithTheWholeBet)
{
    const PlayerPtr ann = Seat(0, "Ann");
    const auto act = [&](GameAction action, uint64_t bet) {
        // The 4000 put in this time must not appear; the amount comes from the whole bet in money.
        // It is cut, not rounded: 1980 becomes $1.9K.
        playLog.SetPlayLogGmaeAction(
            { .player = ann, .action = action, .betMoneyThisTime = 4000, .money = { 0, bet } });
    };
    act(GameAction::Check, 0);
    act(GameAction::Raise, 950);
    act(GameAction::Call, 1980);
    act(GameAction::Allin, 5000);
    // No action writes no line.
    act(GameAction::None, 0);
    EXPECT_THAT(
        Take(), ElementsAre("0 [Ann] Check", "1 [Ann] Raise($950)", "1 [Ann] Call($1.9K)", "1 [Ann] All-in($5K)"));
}

TEST_F(TablePlayLogTest, NamesEachStreetWithAllItsCards)
{
    // Fewer than three cards are no street and write nothing. From the flop on, each line repeats
    // the whole board, with T written as 10.
    for (const char* const cards : { "", "Ah", "Ah Kd 2c", "Ah Kd 2c Ts", "Ah Kd 2c Ts 9h" })
        playLog.SetPlayLogCommCard(cards);
    EXPECT_THAT(Take(), ElementsAre("2 Flop: A♥ K♦ 2♣ ", "2 Turn: A♥ K♦ 2♣ 10♠ ", "2 River: A♥ K♦ 2♣ 10♠ 9♥ "));
}

TEST_F(TablePlayLogTest, ListsWhoWasStillInTheHand)
{
    Seat(1, "Ann");
    Seat(2, "Ben");
    Seat(3, "Cleo", PlayerPlayState::Fold);
    table->UpdatePlayerPocketCard({ { 11, "Ah Ad" } });
    // Ann's two pots, 2.5 and 1.5 million, are summed to $4M on one line. Ben won nothing and his
    // cards are unknown, so only his name remains; Cleo folded and is left out.
    playLog.SetPlayLogGameResult({ { .seatNumber = 1, .potAmountMoney = 2'500'000 }, { .seatNumber = 2 },
        { .seatNumber = 1, .potAmountMoney = 1'500'000 } });
    EXPECT_THAT(Take(), ElementsAre("2 [Ann] (A♥,A♦) WIN $4M", "2 [Ben] "));
}
