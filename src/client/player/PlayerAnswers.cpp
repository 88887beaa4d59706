/*
 * Takes in what the game server sends about the player and passes it on. Money, level and play
 * statistics go to MyUserData, whose events then refresh whoever listens. Gained chips,
 * maintenance and prizes open popups instead or as well. HoldemPlayStats gets the raw command
 * because it must look at the category before it can choose how to parse; NotificationInfo gets a
 * parsed message, but has to read its text by the type.
 */
#include "client/player/PlayerAnswers.h"

#include "base/text/CleanText.h"
#include "client/GameEchoManager.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "net/HoldemRecvPacket.h"
#include "protocol/ResultCode.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/EventPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

static constexpr float kPrizeSeconds = 3; // that the notice of a prize stays

void GamePacketDispatcher_Notify::Echo(const Kuv::Net::NetCommand&) { GameEchoManager::Instance()->ReceiveEcho(); }

void GamePacketDispatcher_Notify::UserChangeMoney(const Notify::UserChangeBankroll& message)
{
    MyUserData* const me = MyUserData::Instance();
    // An id of 0 is accepted as meaning this player; only a different id that isn't 0 is turned
    // away, before anything is stored.
    if (message.PlayerUid != 0 && message.PlayerUid != me->playerUid()) {
        LogWriter::WriteErrorAll("[Game] the bankroll of another player: {}", message.PlayerUid);
        return;
    }
    me->UpdateBankroll(message.Bankroll);
    // The number is cast unchecked, so it may be one that the enum doesn't name. HasName then
    // holds back the notice, while the bankroll above has been updated all the same.
    const auto reason = ChipsReason(message.Reason);
    if (message.IsIncrease && reason != ChipsReason::None && HasName(reason))
        UIManager::Instance()->eventPopupQueue()->Reserve(FreeChipsConfirmPopupData { message.ChangeAmount, reason });
    LogWriter::WriteDebugAll("[Game] current bankroll: {}", message.Bankroll);
}

void GamePacketDispatcher_Notify::UserChangeLevelExp(const Notify::UserChangeLevelExp& message)
{
    MyUserData::Instance()->UpdateLevelExp(
        message.BeforeExp, message.BeforeLevel, message.AfterExp, message.AfterLevel);
}

// The answer to a request travels under the same number, and only says how that ended.
void GamePacketDispatcher_Notify::HoldemPlayStats(const Kuv::Net::NetCommand& command)
{
    // An answer has no figures to store. After the log it ends at the next check, since its
    // category isn't NOTIFY.
    if (command.Header.Category == uint8_t(Category::RESPONSE)) {
        const auto answer = HoldemRecvPacket<Response::HoldemPlayStats>::Parse(command);
        LogIfRefused(answer.Result, "an error occurred in HoldemPlayStats");
    }
    if (command.Header.Category != uint8_t(Category::NOTIFY))
        return;
    const auto stats = HoldemRecvPacket<Notify::HoldemPlayStats>::Parse(command);
    LogWriter::WriteDebugAll("BestHand={} MaxWonMoney={}", stats.BestHand.value_or(""), stats.MaxWonMoney);
    LogWriter::WriteDebugAll("HandCnt={} WinCnt={} SdWinCnt={}", stats.HandCnt, stats.WinCnt, stats.SdWinCnt);
    LogWriter::WriteDebugAll("FlopCnt={} SdCnt={} FoldCnt={}", stats.FlopCnt, stats.SdCnt, stats.FoldCnt);
    LogWriter::WriteDebugAll("PreflopFoldCnt={} FlopFoldCnt={} TurnFoldCnt={} RiverFoldCnt={}", stats.PreflopFoldCnt,
        stats.FlopFoldCnt, stats.TurnFoldCnt, stats.RiverFoldCnt);
    // Designated initialisers must stand in the order in which HoldemPlayStatData declares its
    // fields, or this won't compile. The rates are taken as sent, not worked out from the counts.
    MyUserData::Instance()->UpdatePlayStats({ .bestHand = stats.BestHand.value_or(""),
        .maxWonMoney = stats.MaxWonMoney,
        .winCnt = stats.WinCnt,
        .handCnt = stats.HandCnt,
        .flopCnt = stats.FlopCnt,
        .sdCnt = stats.SdCnt,
        .sdWinCnt = stats.SdWinCnt,
        .foldCnt = stats.FoldCnt,
        .preflopFoldCnt = stats.PreflopFoldCnt,
        .flopFoldCnt = stats.FlopFoldCnt,
        .turnFoldCnt = stats.TurnFoldCnt,
        .riverFoldCnt = stats.RiverFoldCnt,
        .winRate = stats.WinRate,
        .flopRate = stats.FlopRate,
        .WTSD = stats.WTSD,
        .WSD = stats.WSD,
        .foldRate = stats.FoldRate,
        .preflopFoldRate = stats.PreflopFoldRate,
        .flopFoldRate = stats.FlopFoldRate,
        .turnFoldRate = stats.TurnFoldRate,
        .riverFoldRate = stats.RiverFoldRate });
}

// Picks the largest unit that fits and rounds down: 3600 seconds or more is just "soon", 3599
// gives 59 minutes, 119 gives one minute, 59 gives 59 seconds, and 0 or less means now.
static std::string CountdownToMaintenance(int64_t seconds)
{
    // The text for one has its own wording and is used as it is; only the other gets the number
    // filled in.
    const auto choose = [](int64_t count, TextId one, TextId many) {
        return count == 1 ? Text(one) : FillPlaceholders(Text(many), { std::to_string(count) });
    };
    if (seconds >= 3600)
        return Text(TextId::MaintenanceSoon);
    if (seconds >= 60)
        return choose(seconds / 60, TextId::MaintenanceInOneMinute, TextId::MaintenanceInMinutes);
    if (seconds >= 1)
        return choose(seconds, TextId::MaintenanceInOneSecond, TextId::MaintenanceInSeconds);
    return Text(TextId::MaintenanceNow);
}

// "0|0|Amara|111|1": who has won, which item, how many. A name may have the sign, too: then the numbers don't fit.
static void TellPrize(const std::string& text)
{
    // Empty parts are kept so that the positions hold: "0|0||111|1" has no name, but the item is
    // still part 3 and the count part 4.
    const auto parts = SplitKeepingEmpty(text, "|");
    // Too few parts and a part that is no number both end as nullopt, and then no popup opens.
    const auto item = parts.size() > 3 ? ParseNumber<uint32_t>(parts[3]) : std::nullopt;
    const auto count = parts.size() > 4 ? ParseNumber<uint64_t>(parts[4]) : std::nullopt;
    if (item && count)
        UIManager::Instance()->OpenPopupCurrentTable(
            ValentinesNotiPopupData { PlayerName(parts[2]), *item, *count, kPrizeSeconds });
}

void GamePacketDispatcher_Notify::NotificationInfo(const Notify::Notification& message)
{
    // A type that isn't handled below passes through all the checks and opens nothing.
    const auto type = NotificationType(message.Type);
    std::string text = message.Param.value_or("");
    if (type == NotificationType::Maintenance) {
        // For maintenance the text is a count of seconds. It must be replaced by a sentence here,
        // because the last step shows the text as it stands.
        const auto seconds = ParseNumber<int64_t>(text);
        if (!seconds)
            return LogWriter::WriteErrorAll("[Game] a maintenance without its time: {}", text);
        text = CountdownToMaintenance(*seconds);
    }
    // A prize has a popup of its own, so it leaves before the plain message.
    if (type == NotificationType::Prize)
        return TellPrize(text);
    // An empty text would open a message with nothing in it, so it is dropped.
    if ((type == NotificationType::Maintenance || type == NotificationType::PlainText) && !text.empty())
        UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { text });
}
